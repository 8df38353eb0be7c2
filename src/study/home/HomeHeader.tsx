/*
 * Builds the page's header: the title, the choice of scopes and the tools for adding and for the
 * menu. Each choice is computed afresh from the day and the view, with its name, exam countdown,
 * badge and cards left. Picking one goes to switchScope, while the other actions open a dialog
 * through home.
 */
import { dayShare } from "@/cards/progress/studyDay";
import { listedName } from "@/cards/subjects/studyPlaces";
import { ALL_SCOPE } from "@/cards/subjects/subjectIds";
import { examCountdown, hasScopeChoice, scopeDeckSet, scopeSubject } from "@/cards/subjects/subjects";
import { HeaderTool } from "@/core/kit/TabHeader";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { addSubjectDialog, type Home, hasOnlySample, switchScope } from "./homeDialog";
import { rowBadge } from "./rowLines";
import { ScopeHeader } from "./ScopeHeader";

const texts = cardSubjectsStrings;

export function HomeHeader({ home }: { home: Home }) {
  const {
    day,
    subjects: { view },
    scope,
    subject,
    open,
  } = home;
  const nameOf = (id: string) => (id === ALL_SCOPE ? texts.all : listedName(view, scopeSubject(view, id)));
  // Without a real choice of scope the list is empty; otherwise the scope of all comes first and
  // the rest keep the view's order.
  const choices = (hasScopeChoice(view) ? [ALL_SCOPE, ...view.scopes] : []).map((id) => {
    const listed = scopeSubject(view, id);
    const share = dayShare(day, scopeDeckSet(view, id));
    // Null when the scope has no subject behind it. The line below compares with null because 0 is
    // a valid count, the day of the exam, and a plain truth test would drop it.
    const days = listed && examCountdown(listed, day.now);
    return {
      id,
      title: nameOf(id),
      line: days === null ? null : texts.rowDays(days),
      badge: rowBadge(share),
      label: texts.scopeLabel(nameOf(id), share.left),
    };
  });
  // The general title stands in when there are no scopes or just the sample, and the menu's label
  // takes over whichever title is chosen.
  const title = view.scopes.length === 0 || hasOnlySample(home) ? cardsStrings.title : nameOf(scope);
  return (
    <ScopeHeader
      title={title}
      choices={choices}
      value={scope}
      onChange={(id) => switchScope(id)}
      onAdd={() => open(addSubjectDialog(home))}
    >
      <HeaderTool icon="plus" tone="add" label={texts.add} onPress={() => open({ kind: "add" })} />
      <HeaderTool
        icon="dots-horizontal"
        tone="neutral"
        label={texts.menu(title)}
        onPress={() => open({ kind: "menu", subject })}
      />
    </ScopeHeader>
  );
}
