import { View } from "react-native";
import { WylaReportAction } from "@/companion/report/WylaReportAction";
import { FreshGlassDialog } from "@/core/dialogs/freshDialog";
import { openPage } from "@/core/kit/pageNavigation";
import { appStrings } from "@/core/texts/appStrings";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { pageHref } from "@/study/kit/cardsNavigation";
import { layout } from "@/study/kit/layout";
import { Rule } from "@/study/kit/Panel";
import { CardImageView } from "@/study/text/CardImageView";
import { CardText } from "@/study/text/CardText";
import type { SavedMistake } from "./cardsGeneration";

const texts = cardsStrings.generate.sheet;

/** The card that a photographed mistake has become. */
export function SavedMistakeDialog({
  mistake,
  onDismiss,
}: {
  mistake: SavedMistake | null;
  onDismiss: () => void;
}) {
  function view() {
    onDismiss();
    openPage(pageHref("/cards-deck", { id: mistake?.deckId, card: mistake?.cardId }));
  }

  return (
    <FreshGlassDialog
      stickyActions
      visible={mistake !== null}
      icon="check-circle-outline"
      title={texts.mistakeSaved}
      onDismiss={onDismiss}
      actions={[
        { label: appStrings.common.done, tone: "primary", onPress: onDismiss },
        { label: cardsStrings.drafts.viewCard, onPress: view },
      ]}
    >
      {mistake ? (
        <View style={layout.stack}>
          {mistake.figure ? <CardImageView image={mistake.figure} /> : null}
          <CardText text={mistake.front} />
          <Rule />
          <CardText muted variant="bodyMedium" text={mistake.back} />
          {mistake.trap ? <CardText variant="bodyMedium" text={texts.trap(mistake.trap)} /> : null}
          <WylaReportAction answer={`${mistake.front}\n\n${mistake.back}`} source="cards" />
        </View>
      ) : null}
    </FreshGlassDialog>
  );
}
