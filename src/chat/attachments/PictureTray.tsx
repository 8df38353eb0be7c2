/*
 * Turns the composer's pictures into an attachment tray with up to two actions and their prices.
 * Prices are worked out while rendering from the points in the store, and a tapped chip comes back
 * as its key, which picks the callback to run. At the limit of pictures the add callback is
 * withheld.
 */
import { CHAT_PICTURES_MAX } from "@/companion/cards/studyImages";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { cardsDraftPoints } from "@/companion/wallet/pointCosts";
import { appStrings } from "@/core/texts/appStrings";
import { AttachmentTray } from "./AttachmentTray";

const texts = appStrings.smartWyla.attachIntents;

interface Props {
  pictures: readonly string[];
  /** Nothing is typed, so the chips say what is wanted. */
  isBlank: boolean;
  cardsEnabled: boolean;
  disabled: boolean;
  onRemove: (position?: number) => void;
  onAdd: () => void;
  onExplain: () => void;
  onCards: () => void;
}

/** The composer's pictures, with what can be done with them and what that costs. */
export function PictureTray({ pictures, isBlank, cardsEnabled, onAdd, onExplain, onCards, ...rest }: Props) {
  // Null under any other pricing, which leaves both prices undefined.
  const points = useSmartWyla((wyla) => (wyla.pricing === "points" ? wyla.points : null));
  const worded = appStrings.wylaCredit.points;
  const explain = {
    key: "explain",
    label: texts.explainLabel,
    price: points ? worded(points.image * pictures.length) : undefined,
  };
  const cards = {
    key: "cards",
    label: texts.cardsLabel,
    price: points ? worded(cardsDraftPoints("text", points)) : undefined,
  };
  // Cards are offered for exactly one picture; explaining takes several and is priced per picture.
  const intents = cardsEnabled && pictures.length === 1 ? [explain, cards] : [explain];
  return (
    <AttachmentTray
      {...rest}
      attachment={{ kind: "image", pictures }}
      intents={isBlank ? intents : []}
      onAdd={pictures.length < CHAT_PICTURES_MAX ? onAdd : undefined}
      onIntent={(key) => (key === cards.key ? onCards() : onExplain())}
    />
  );
}
