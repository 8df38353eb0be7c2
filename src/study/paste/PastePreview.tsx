/*
 * Shows what a pasted list would become before it is turned into cards. Parsed lines are split by
 * whether they have content: those without it are drawn first as errors with their raw text, and
 * the others follow as card previews. The heading counts both groups, and a closing line tells how
 * many cards the preview leaves out.
 */
import { Fragment, useDeferredValue } from "react";
import { View } from "react-native";
import type { PastedLine } from "@/cards/paste/parsePastedList";
import { isWordPair } from "@/cards/text/isWordPair";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cutText } from "@/core/texts/cutText";
import { layout } from "@/study/kit/layout";
import { Panel, Rule } from "@/study/kit/Panel";
import { StudyText } from "@/study/kit/StudyText";
import { CardQuestion } from "@/study/text/CardQuestion";
import { WordPair } from "@/study/text/CardSummary";
import { CardText } from "@/study/text/CardText";

const texts = cardsStrings.paste;
/**
 * Limits the readable cards but not the broken lines. With 2 broken lines and 45 cards the panel
 * has 42 rows, and the line below it counts 5 more.
 */
export const PASTE_PREVIEW_ROWS = 40;
/** More of a broken line than its two lines could show. */
const SHOWN_OF_BROKEN = 300;

/** The lines that cannot be read come first, where they are seen. */
export function PastePreview({ lines: latest }: { lines: readonly PastedLine[] }) {
  // React may draw an older list while a newer one is being prepared, so a long paste does not
  // hold up typing. The counts and rows below must all come from this value, or they could
  // disagree.
  const lines = useDeferredValue(latest);
  const broken = lines.filter(({ content }) => !content);
  const cards = lines.filter(({ content }) => content);
  return (
    <>
      <SectionLabel>
        {lines.length > 0 ? texts.summary(cards.length, broken.length) : texts.preview}
      </SectionLabel>
      {lines.length === 0 ? (
        <StudyText centred tone="muted">
          {texts.empty}
        </StudyText>
      ) : (
        <Panel>
          {[...broken, ...cards.slice(0, PASTE_PREVIEW_ROWS)].map((line, place) => (
            <Fragment key={line.line}>
              {place > 0 ? <Rule /> : null}
              <View style={layout.tight}>
                <PreviewRow {...line} />
              </View>
            </Fragment>
          ))}
        </Panel>
      )}
      <StudyText centred tone="muted">
        {cards.length > PASTE_PREVIEW_ROWS && texts.more(cards.length - PASTE_PREVIEW_ROWS)}
      </StudyText>
    </>
  );
}

function PreviewRow({ line, raw, content }: PastedLine) {
  if (!content) {
    return (
      <>
        <StudyText tone="error" live={false} variant="labelMedium">
          {texts.broken(line)}
        </StudyText>
        <CardText muted variant="bodyMedium" numberOfLines={2} text={cutText(raw, SHOWN_OF_BROKEN)} />
      </>
    );
  }
  // Front and back share one row here. Other cards get a revealed question, with the back below it
  // only if there is one.
  if (isWordPair(content)) return <WordPair front={content.front} back={content.back} />;
  return (
    <>
      <CardQuestion revealed variant="bodyLarge" card={content} />
      {content.back ? <CardText muted variant="bodyMedium" text={content.back} /> : null}
    </>
  );
}
