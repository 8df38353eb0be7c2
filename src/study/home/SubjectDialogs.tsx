/*
 * Holds the home page's dialogs for adding, naming, dating, archiving and removing subjects. One
 * dialog value decides what is visible, so opening one kind replaces the one before, and null
 * closes them all. A flow moves by opening the next kind: the add dialog leads to the exams, from
 * there perhaps to the units, and on to the restore question if a chosen unit is archived. Changes
 * go through the home's subjects object, and most of them run inside a helper that refreshes the
 * page or reports a failure.
 */
import { sectionPacks } from "@/cards/packs/examSections";
import { type ExamUnit, sectionUnits } from "@/cards/packs/examUnits";
import type { PackCatalog, PackSection } from "@/cards/packs/packCatalog";
import { dayShare } from "@/cards/progress/studyDay";
import { otherExams } from "@/cards/subjects/examTracks";
import { horizonOf } from "@/cards/subjects/horizonOf";
import { listedName, subjectName } from "@/cards/subjects/studyPlaces";
import { followedSubjectIds } from "@/cards/subjects/subjects";
import { chooseExamScope, forgetExamScope, markGuideTip } from "@/cards/subjects/tabState";
import { FreshGlassDialog } from "@/core/dialogs/freshDialog";
import type { GlassDialogAction } from "@/core/dialogs/GlassDialogChoiceList";
import { successFeedback } from "@/core/kit/hapticFeedback";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { asOneOf } from "@/core/parse";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { mixedTitle } from "@/core/texts/direction";
import { joinWithAnd } from "@/core/texts/durations";
import { CardsGuideDialog } from "@/study/authoring/CardsGuideDialog";
import { ExamDateSheet } from "@/study/authoring/ExamDateSheet";
import { SubjectNameDialog } from "@/study/authoring/SubjectNameDialog";
import { failure, success } from "@/study/kit/NoticeBar";
import { RowsGroup } from "@/study/kit/RowsGroup";
import { RestoreDialog } from "@/study/library/RestoreDialog";
import {
  addSubjectDialog,
  type Home,
  type HomeDialog,
  openLibrary,
  openOtherExam,
  otherExamName,
} from "./homeDialog";
import { canHaveDate, scopeMenuItems } from "./rowLines";
import { UnitChoiceDialog } from "./UnitChoiceDialog";

const texts = cardSubjectsStrings;
/**
 * With five other exams the dialog offers the first three; adding something new and closing are
 * offered besides.
 */
const OTHER_EXAMS_OFFERED = 3;

/**
 * Keyed by dialog kind, so the three confirmations share one dialog and differ only in words, icon
 * and tone. Each title is a function of the subject's name.
 */
const CONFIRMATIONS = {
  remove: {
    title: texts.removeTitle,
    body: texts.removeBody,
    icon: "playlist-remove",
    label: texts.removeConfirm,
    tone: "danger",
  },
  archive: {
    title: texts.archiveTitle,
    body: texts.archiveBody,
    icon: "archive-outline",
    label: texts.archiveConfirm,
    tone: "neutral",
  },
  delete: {
    title: texts.deleteTitle,
    body: texts.deleteBody,
    icon: "delete-outline",
    label: texts.deleteConfirm,
    tone: "danger",
  },
} as const;

/**
 * Maps a menu item to its label and the dialog it opens. The two differ in places: rename opens
 * "name", and finish leads to the same confirmation as archive under a label of its own.
 */
const MENU = {
  date: { label: texts.editDate, opens: "date" },
  rename: { label: texts.rename, opens: "name" },
  archive: { label: texts.archive, opens: "archive" },
  finish: { label: texts.finishArchive, opens: "archive" },
  delete: { label: texts.deleteSubject, opens: "delete" },
  remove: { label: texts.removeFromList, opens: "remove" },
} as const;

interface Props {
  home: Home;
  dialog: HomeDialog | null;
  /** The live one. */
  catalog: PackCatalog | null;
  /**
   * Called after a change succeeds, and in followUnits also before the first one.
   */
  onChanged: () => void;
}

/** The dialogs in which subjects are added, named, dated and put away. */
export function SubjectDialogs({ home, dialog, catalog, onChanged }: Props) {
  const { day, subjects, open, tell } = home;
  const { view } = subjects;
  const close = () => open(null);
  // Gives a dialog its visibility and dismissal. It accepts several kinds because one dialog may
  // serve more than one, as the confirmation does.
  const shown = (...kinds: HomeDialog["kind"][]) => ({
    visible: dialog !== null && kinds.includes(dialog.kind),
    onDismiss: close,
  });
  // Null for kinds that carry no subject, and also for a "name" dialog opened to create one.
  const subject = dialog && "subject" in dialog ? dialog.subject : null;
  const choice = (label: string, onPress: () => void) => ({
    label,
    tone: "choice" as const,
    onPress: withTick(onPress),
  });
  // Runs work that has already started. A failure anywhere gives one general message, and steps
  // finished before it are not rolled back.
  const change = (work: Promise<unknown>) => void work.then(onChanged, () => tell(failure(texts.failed)));

  // Closes first so that no dialog is left over the new page. The page function is called without
  // arguments, so openLibrary can be passed as it is and opens without a given exam.
  function leaveFor(page: () => void) {
    close();
    page();
  }

  async function followUnits(units: readonly ExamUnit[]) {
    // Builds a test by id, because units and subjects are different objects that share nothing but
    // their ids.
    const isAmong = (list: readonly { id: string }[]) => (one: { id: string }) =>
      list.some(({ id }) => id === one.id);
    const archived = view.archived.filter(isAmong(units));
    // Units already followed are left out here, so neither the notice nor the undo touches them.
    const added = units.filter(({ id }) => !followedSubjectIds(view).includes(id));
    // Archived matches are offered for restoring; otherwise this closes the unit or exam dialog.
    open(archived.length > 0 ? { kind: "restore", subjects: archived } : null);
    // Before the subjects change, so that the page knows the new exam when it shows it.
    onChanged();
    // One at a time, so each addition has finished before the next starts.
    for (const { id } of added) await subjects.addLibrarySubject(id);
    // The page switches to the first newly added unit, or else to a chosen one that is already
    // followed. With A followed and B and C new, it goes to B; with A alone it goes to A and no
    // notice appears.
    const first = added[0] ?? units.find(isAmong(view.subjects));
    if (first) chooseExamScope(first.id);
    if (added.length === 0) return;
    // Takes back exactly the units added in this call and drops the remembered scope, which may
    // point to one of them. It runs through change, so the page refreshes afterwards as well.
    const undo = async () => {
      for (const { id } of added) await subjects.removeLibrarySubject(id);
      forgetExamScope();
    };
    tell({
      ...success(texts.examAdded(added.map(({ title }) => title))),
      action: { label: texts.undo, onPress: () => change(undo()) },
    });
  }

  // No units leads to the library at this exam. Several units are put to the user only if the
  // section has subjects; otherwise the first is followed and the rest are ignored.
  function chooseSection(known: PackCatalog, section: PackSection) {
    const units = sectionUnits(known, section);
    if (units.length === 0) leaveFor(() => openLibrary(section.id));
    else if (section.subjects && units.length > 1) open({ kind: "units", section, units });
    else change(followUnits(units.slice(0, 1)));
  }

  const restored = dialog?.kind === "restore" ? dialog.subjects : [];
  // The restore dialog gets null in place of this name when the list is empty, and that is what
  // keeps it hidden.
  const restoredNames = joinWithAnd(restored.map(subjectName));
  async function restore() {
    // Closing now doesn't empty the list, since this call keeps the one from the render in which
    // it was created.
    close();
    for (const { id } of restored) await subjects.restoreSubject(id);
    if (restored[0]) chooseExamScope(restored[0].id);
    tell(success(texts.restored(restoredNames)));
  }

  // With a subject this renames it and ignores the exam day; without one it creates a subject and
  // makes it the scope. Closing comes last, so a failed save leaves the dialog open and passes the
  // rejection back to it.
  async function name(title: string, examDay: string | null) {
    if (subject) await subjects.renameSubject(subject.id, title);
    else chooseExamScope((await subjects.createSubject(title, examDay)).id);
    close();
  }

  // Whether any card has been learned counts as having started, and it helps decide the items.
  // flatMap is used so that an item can be dropped by returning an empty list.
  const menu = scopeMenuItems(
    subject && { kind: subject.kind, started: dayShare(day, subject.deckIds).learned > 0 },
  ).flatMap((item): GlassDialogAction[] => {
    // Without a subject there is nothing to edit, so whatever item comes turns into the guide. The
    // test also assures the lines below of a subject.
    if (item === "guide" || !subject) return [choice(cardsStrings.guide.open, () => open({ kind: "guide" }))];
    if (item === "date" && !canHaveDate(subject)) return [];
    const action = choice(MENU[item].label, () => open({ kind: MENU[item].opens, subject }));
    return [item === "delete" || item === "remove" ? { ...action, tone: "danger" } : action];
  });

  // The confirmation dialog is rendered even while hidden, so it needs words for every state. Any
  // other kind falls back to "archive", which stays unseen.
  const ending = asOneOf(dialog?.kind, ["remove", "archive", "delete"] as const) ?? "archive";
  const confirmation = CONFIRMATIONS[ending];
  function confirm() {
    close();
    if (!subject) return;
    successFeedback();
    // The functions are called detached from the subjects object, so they must not rely on "this".
    const operations = {
      remove: subjects.removeFromList,
      archive: subjects.archiveSubject,
      delete: subjects.deleteCustomSubject,
    };
    change(operations[ending](subject.id));
    // Leaving the scope on a subject that is being put away would point the page at something no
    // longer listed. This doesn't wait for the operation to finish.
    if (subject.id === home.scope) forgetExamScope();
  }

  function closeGuide() {
    // However the guide is dismissed, its tip is marked.
    markGuideTip();
    close();
  }

  // Worked out just for the dialog that follows a library exam. In any other case the list is
  // empty, and that dialog offers only adding something new or closing.
  const nextExams =
    dialog?.kind === "nextExam" && dialog.afterLibrary ? otherExams(catalog, followedSubjectIds(view)) : [];
  return (
    <>
      <FreshGlassDialog {...shown("addSubject")} closable title={texts.addSubject}>
        <RowsGroup flush>
          <SettingsRow
            icon="bookshelf"
            title={texts.fromLibrary}
            description={texts.fromLibraryCaption}
            onPress={withTick(() =>
              catalog && catalog.sections.length > 0 ? open({ kind: "whichExam" }) : leaveFor(openLibrary),
            )}
          />
          <SettingsRow
            icon="notebook-edit-outline"
            title={texts.createCustom}
            description={texts.createCustomCaption}
            onPress={withTick(() => open({ kind: "name", subject: null }))}
          />
        </RowsGroup>
      </FreshGlassDialog>
      <FreshGlassDialog {...shown("whichExam")} closable title={texts.whichExam}>
        <RowsGroup flush>
          {catalog?.sections.map((section) => {
            // Changes the caption but doesn't block the row: choosing a followed exam again can
            // add further units or switch the page to it.
            const isFollowed = view.subjects.some(({ sectionId }) => sectionId === section.id);
            const packs = sectionPacks(catalog, section.id).length;
            return (
              <SettingsRow
                key={section.id}
                icon="school-outline"
                title={section.title}
                description={isFollowed ? texts.examFollowed(packs) : texts.examPacks(packs)}
                onPress={withTick(() => chooseSection(catalog, section))}
              />
            );
          })}
          <SettingsRow
            icon="bookshelf"
            title={texts.allExams}
            onPress={withTick(() => leaveFor(openLibrary))}
          />
        </RowsGroup>
      </FreshGlassDialog>
      <UnitChoiceDialog
        {...shown("units")}
        examTitle={dialog?.kind === "units" ? dialog.section.title : ""}
        units={dialog?.kind === "units" ? dialog.units : []}
        followed={view.subjects.map(({ id }) => id)}
        onChoose={(units) => change(followUnits(units))}
      />
      <RestoreDialog
        name={restored.length > 0 ? restoredNames : null}
        onRestore={() => change(restore())}
        onDismiss={close}
      />
      <SubjectNameDialog {...shown("name")} initialTitle={subject?.title} onSubmit={name} />
      <FreshGlassDialog
        {...shown("menu")}
        closable
        title={subject ? mixedTitle(listedName(view, subject)) : texts.all}
        actions={menu}
      />
      <FreshGlassDialog
        {...shown("remove", "archive", "delete")}
        icon={confirmation.icon}
        title={confirmation.title(listedName(view, subject))}
        description={confirmation.body}
        actions={[
          { label: texts.cancel, tone: "primary", onPress: close },
          { label: confirmation.label, tone: confirmation.tone, onPress: confirm },
        ]}
      />
      <ExamDateSheet
        visible={dialog?.kind === "date"}
        subject={subject}
        horizon={horizonOf(home.horizon, subject?.id)}
        onSaveDate={({ id }, examDay) => subjects.setSubjectDate(id, examDay)}
        onClose={close}
      />
      <FreshGlassDialog
        {...shown("nextExam")}
        title={texts.nextTitle}
        actions={[
          ...nextExams
            .slice(0, OTHER_EXAMS_OFFERED)
            .map((exam) => choice(otherExamName(exam), () => leaveFor(() => openOtherExam(exam)))),
          choice(texts.addNew, () => open(addSubjectDialog(home))),
          { label: texts.notNow, onPress: close },
        ]}
      />
      <CardsGuideDialog structure visible={dialog?.kind === "guide"} onDismiss={closeGuide} />
    </>
  );
}
