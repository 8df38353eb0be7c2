import { type RefObject, useState } from "react";
import type { View } from "react-native";
import { clamp } from "@/core/clamp";
import { clearHeight, hidesContent } from "./clearPlaces";
import { type CompanionPage, companionSpot, type Peek, peekRange } from "./companionSpot";
import { usePageContent } from "./usePageContent";
import { type EdgePlace, usePeekDrag } from "./usePeekDrag";

/** From the edge, wide enough for the figure, and for a notice beside it. */
const WATCHED = { alone: 64, withNotice: 340 };

interface Props {
  page: CompanionPage;
  wish: Peek | undefined;
  /** Any view on the page that the figure gives way to. */
  pageView: RefObject<View | null> | undefined;
  layer: RefObject<View | null>;
  /** It waits for a free place of its own. */
  hasNotice: boolean;
  /** While a bubble hangs on the figure, it stays where it is. */
  isRooted: boolean;
  still: boolean;
  onMove?(peek: Peek): void;
}

/** Where a figure peeks: where the user has put it, or the nearest place where it hides no button. */
export function usePeekPlace(props: Props) {
  const { page, pageView, wish = { side: "left", y: 1 } } = props;
  const range = peekRange(page);
  const span = range.bottom - range.top;
  const wished = range.top + clamp(wish.y, 0, 1) * span;
  const shareOf = (top: number) => (span > 0 ? (top - range.top) / span : 1);

  const width = props.hasNotice ? WATCHED.withNotice : WATCHED.alone;
  const x = wish.side === "left" ? 0 : page.width - width;
  const content = usePageContent({
    page: pageView,
    layer: props.layer,
    area: { x, y: 0, width, height: page.height },
    isWatching: pageView !== undefined,
  });

  // Where it has given way it stays, or it would hop with every row that scrolls by.
  const occasion = [wish.side, wished, range.top, range.bottom].join();
  const [last, setLast] = useState({ occasion, pageView, top: wished });
  const isSame = last.occasion === occasion && last.pageView === pageView;
  const before = isSame ? last.top : wished;
  const hides = (top: number) =>
    hidesContent(companionSpot(page, "help", { side: wish.side, y: shareOf(top) }).touches, content);
  const top = !props.isRooted && hides(before) ? clearHeight(wished, range, hides) : before;
  if (!isSame || top !== last.top) setLast({ occasion, pageView, top });

  const { onMove } = props;
  const drag = usePeekDrag({
    place: { side: wish.side, top },
    range,
    still: props.still,
    onDrop: onMove && (({ side, top: dropped }: EdgePlace) => onMove({ side, y: shareOf(dropped) })),
  });
  return { ...drag, content, peek: props.wish && { side: wish.side, y: shareOf(top) } };
}
