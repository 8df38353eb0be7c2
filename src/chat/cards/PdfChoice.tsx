/*
 * Lets the user choose a PDF and, where it matters, the first and last page to use. The file and
 * the range live in the task, and the page limit comes from the wallet's terms in the companion
 * store. A press on the file row or an edit in a field goes to the flow, and the changed task
 * comes back as props, so no text is held here. While the task is locked, both the row and the
 * fields refuse input.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { chatTones } from "@/chat/look/chatTones";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { pdfPageLimit, type PdfTerms } from "@/companion/wallet/pointCosts";
import { ImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { radius, space, touchTarget, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { generate } from "@/core/texts/cards/generate";
import { westernDigits } from "@/core/texts/westernDigits";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import type { CardsFlow } from "./cardsFlow";
import type { CardsTask } from "./cardsTask";

const texts = appStrings.smartWyla;

/** The file, and which of its pages when it has more than one request takes. */
export function PdfChoice({ flow, task, locked }: { flow: CardsFlow; task: CardsTask; locked: boolean }) {
  const theme = useTheme();
  const { colors } = theme;
  const tones = chatTones(theme);
  // Read from the store and not from the task, so the hint and the need for page fields follow
  // when the terms of the wallet change.
  const terms = useSmartWyla((wyla) => wyla.pdf);
  // `from` and `to` are strings, as typed. With a limit of 20, a file of 30 pages shows the
  // fields, and one of 8 pages with the range 1 to 8 does not. If its range is 1 to 5, the fields
  // show although the file is within the limit.
  const { pdf, from, to } = task;
  // A range that was cut by the terms of a wallet not yet read must stay in sight.
  const hasRange =
    pdf && (pdf.pageCount > pdfPageLimit(terms) || from !== "1" || to !== String(pdf.pageCount));
  // The row serves for the first choice and for changing the file: with a PDF it shows name, page
  // count and hint, without one just the invitation to choose. The fields need a PDF, so they are
  // absent before that.
  return (
    <>
      <Pressable
        role="button"
        aria-label={texts.tools.choosePdf}
        aria-disabled={locked}
        disabled={locked}
        onPress={() => void flow.pick("pdf")}
        style={({ pressed }) => [
          styles.file,
          { backgroundColor: pressed ? tones.pressed : tones.chip, borderColor: colors.outlineVariant },
        ]}
      >
        <View style={[styles.well, layout.centred, { backgroundColor: tones.fill }]}>
          <Icon source="file-document-outline" size={20} color={colors.onSurface} />
        </View>
        <View style={layout.fill}>
          <StudyText numberOfLines={1} variant="titleSmall">
            {pdf ? texts.tools.pdfSummary(pdf.name, pdf.pageCount) : texts.tools.choosePdf}
          </StudyText>
          <StudyText numberOfLines={2} tone="muted" variant="bodySmall">
            {pdf && pagesHint(pdf.pageCount, terms)}
          </StudyText>
        </View>
        <Icon source={pdf ? "swap-horizontal" : "chevron-left"} size={18} color={colors.onSurfaceVariant} />
      </Pressable>
      {hasRange ? (
        <View style={layout.row}>
          <PageField
            label={texts.tools.pageFrom}
            page={from}
            locked={locked}
            onChange={(page) => flow.pages(page, to)}
          />
          <PageField
            label={texts.tools.pageTo}
            page={to}
            locked={locked}
            onChange={(page) => flow.pages(from, page)}
          />
        </View>
      ) : null}
    </>
  );
}

/**
 * Says how much of the file can be used in one request.
 */
function pagesHint(pageCount: number, terms: PdfTerms): string {
  // Text-only terms come first: their hint is shown whatever the number of pages, so the limit is
  // not looked at.
  if (terms.textOnly) return generate.pdfTrialHint;
  const limit = pdfPageLimit(terms);
  // A file of exactly the limit still counts as whole. With a limit of 20, 20 pages give the text
  // for the whole file and 21 the one that names both numbers.
  return pageCount <= limit ? texts.cardsWholeFile : texts.cardsPages(pageCount, limit);
}

interface FieldProps {
  label: string;
  page: string;
  locked: boolean;
  /**
   * Gets the full new text of the field, with its digits already made western. `PdfChoice` adds
   * the other end of the range, because `flow.pages` takes both.
   */
  onChange: (page: string) => void;
}

/**
 * One end of the range, as a controlled input: it shows `page`, so an edit stays only if the flow
 * takes it into the task. The visible label is hidden from screen readers because the input
 * carries the same words. Digits are made western before they leave, so "٣" arrives as "3"; the
 * check of the range against "1" and the page count compares strings and relies on that.
 */
function PageField({ label, page, locked, onChange }: FieldProps) {
  const theme = useTheme();
  const { colors } = theme;
  return (
    <View style={[layout.fill, layout.tight]}>
      <StudyText aria-hidden tone="muted" variant="labelMedium">
        {label}
      </StudyText>
      <ImeSafeInput
        selectTextOnFocus
        aria-label={label}
        inputMode="numeric"
        maxLength={5}
        readOnly={locked}
        selectionColor={colors.primary}
        value={page}
        onChangeText={(text) => onChange(westernDigits(text))}
        style={[
          styles.field,
          {
            backgroundColor: chatTones(theme).raised,
            borderColor: colors.outlineVariant,
            color: colors.onSurface,
          },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  file: {
    alignItems: "center",
    borderRadius: radius.row,
    borderWidth: StyleSheet.hairlineWidth,
    flexDirection: "row-reverse",
    gap: space.sm,
    minHeight: 56,
    paddingHorizontal: space.sm,
    paddingVertical: space.xs,
  },
  well: { borderRadius: radius.control, height: 36, width: 36 },
  field: {
    ...typeRoles.label,
    borderRadius: radius.control,
    borderWidth: 1,
    fontSize: 16,
    minHeight: touchTarget,
    textAlign: "center",
  },
});
