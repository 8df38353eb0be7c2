/*
 * Shows a labelled section of intention cards, a page at a time, and lets them be reordered. It
 * creates one drag controller for its lifetime and hands it to each row; the rows report gestures
 * and heights to it, and the controller answers through its signal, the shared offset and
 * onReorder. After each render the controller must be given the current rows, since it works with
 * indexes into them.
 */
import { useEffect, useLayoutEffect, useState } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { AppButton } from "@/core/kit/AppButton";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { GlassSurface } from "@/core/look/GlassSurface";
import { radius, space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import { getPlanningDaySummary } from "@/planning/model/occurrences";
import type { TagsById } from "@/planning/useTags";
import { holdPageWhileDragging } from "@/platform/view/dragHold";
import type { CardActions } from "./IntentionCard";
import { createListDrag, rowKeyOf } from "./listDrag";
import { ReorderableIntentionRow } from "./ReorderableIntentionRow";

/**
 * Also the smallest limit, and what each press on the button for more adds.
 */
const PAGE_SIZE = 30;

interface Props extends CardActions {
  label: string;
  occurrences: readonly PlanningOccurrence[];
  tagsById: TagsById;
  /**
   * Gets the ids of the shown rows only, in their new order; hidden ones are not among them.
   */
  onReorder: (intentionIds: string[]) => Promise<unknown>;
  /**
   * Told true when a card is lifted and false when it is let go, whether dropped or cancelled.
   */
  onDragActiveChange: (isActive: boolean) => void;
}

export function ReorderableIntentionList(props: Props) {
  const { label, occurrences, tagsById, onReorder, onDragActiveChange, ...actions } = props;
  const [limit, setLimit] = useState(PAGE_SIZE);
  // A list that shrank does not open up again by itself when it grows.
  const mostNeeded = Math.max(PAGE_SIZE, occurrences.length);
  // Setting state during render makes React render again at once, and the condition is false by
  // then. With a limit of 90 and 40 occurrences left, the limit becomes 40; if the list then grows
  // to 70, 30 stay hidden.
  if (limit > mostNeeded) setLimit(mostNeeded);
  const rows = occurrences.slice(0, limit);
  const hiddenCount = occurrences.length - rows.length;
  // Counted over the shown rows, because a card can only move among those. A single open card on
  // the page cannot be dragged, even if more open ones are hidden.
  const { completed, remaining } = getPlanningDaySummary(rows);

  const [dragOffset] = useState(() => new Animated.Value(0));
  // The lazy initializer keeps the same controller across renders, and with it the measured
  // heights and a drag in progress. The offset goes straight into the animated value, so following
  // the finger needs no render.
  const [drag] = useState(() =>
    createListDrag({ rows, onReorder, onDragActiveChange }, (offset) => dragOffset.setValue(offset)),
  );
  // Has no dependency list on purpose: it runs after every commit, before the next gesture can use
  // outdated rows or callbacks.
  useLayoutEffect(() => drag.update({ rows, onReorder, onDragActiveChange }));
  // The state is read when asked, not captured, so the answer is current without running the
  // effect again for each drag.
  useEffect(() => holdPageWhileDragging(() => drag.state.get().source !== null), [drag]);
  const isSaving = useSignal(drag.state, (state) => state.isSaving);

  return (
    <View style={styles.section}>
      <SectionLabel tone="strong">{label}</SectionLabel>
      <GlassSurface variant="content" intensity={50} style={styles.surface}>
        {rows.map((occurrence, index) => (
          <ReorderableIntentionRow
            key={rowKeyOf(occurrence)}
            {...actions}
            occurrence={occurrence}
            tag={(occurrence.categoryId && tagsById.get(occurrence.categoryId)) || null}
            index={index}
            total={rows.length}
            isLast={index === occurrences.length - 1}
            dragEnabled={!isSaving && (occurrence.status === "open" ? remaining : completed) > 1}
            drag={drag}
            dragOffset={dragOffset}
          />
        ))}
        {hiddenCount > 0 ? (
          <AppButton compact onPress={() => setLimit(limit + PAGE_SIZE)} style={styles.more}>
            {appStrings.planning.loadMoreIntentions(hiddenCount)}
          </AppButton>
        ) : null}
      </GlassSurface>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.xs },
  // A lifted card may leave it.
  surface: { borderRadius: radius.card, overflow: "visible" },
  more: { margin: space.xxs },
});
