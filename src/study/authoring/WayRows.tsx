/*
 * Draws one row for each given way of making cards and reports the pressed one to `onWay`; title
 * and caption come from the texts, the icon from a table with the same keys.
 */
import { SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { joinCardLine } from "@/core/texts/joining";
import { RowsGroup } from "@/study/kit/RowsGroup";

/**
 * Derived from the texts, so a way added there does not compile until `ICONS` has an entry for it.
 */
export type CreateWay = keyof typeof cardSubjectsStrings.ways;

const ICONS: Record<CreateWay, string> = {
  photo: "camera-outline",
  mistake: "alert-decagram-outline",
  pdf: "file-pdf-box",
  youtube: "youtube",
  text: "text-box-outline",
  write: "pencil-outline",
  paste: "format-list-text",
  file: "file-import-outline",
};

/**
 * `Way` is the caller's own narrower set, so its `onWay` has to handle only the ways it passed in.
 */
interface Props<Way> {
  ways: readonly Way[];
  label?: string;
  captionEnd?: string;
  onWay: (way: Way) => void;
}

/** Ways to make cards, one row each. */
export function WayRows<Way extends CreateWay>({ ways, label, captionEnd, onWay }: Props<Way>) {
  return (
    <RowsGroup flush label={label}>
      {ways.map((way) => {
        const { title, caption } = cardSubjectsStrings.ways[way];
        return (
          <SettingsRow
            key={way}
            icon={ICONS[way]}
            title={title}
            description={joinCardLine([caption, captionEnd])}
            onPress={withTick(() => onWay(way))}
          />
        );
      })}
    </RowsGroup>
  );
}
