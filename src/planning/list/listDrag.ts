/*
 * Keeps the state of dragging and saving for one list, apart from any rendering. A drag runs from
 * start through move to finish, which clears the state and, after a drop on another place, passes
 * the new order on; a step goes to the same reordering directly. Rows are addressed by index, so
 * the owner has to supply the current list through update, and heights are remembered by row key.
 */
import { clamp } from "@/core/clamp";
import { lightImpactFeedback, selectionFeedback } from "@/core/kit/hapticFeedback";
import { changeFields, createSignal } from "@/core/state/signal";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";

/**
 * Stands in until a row has reported its height, so a target can be worked out from the start.
 */
const UNMEASURED_ROW_HEIGHT = 82;

interface List {
  /** Those that are shown: only among them can a card move. */
  rows: readonly PlanningOccurrence[];
  onReorder: (intentionIds: string[]) => Promise<unknown>;
  onDragActiveChange: (isActive: boolean) => void;
}

export type ListDrag = ReturnType<typeof createListDrag>;

/**
 * The date is part of the key because one intention can have occurrences on several days.
 */
export function rowKeyOf({ intentionId, occurrenceDate }: PlanningOccurrence): string {
  return `${intentionId}:${occurrenceDate ?? "unscheduled"}`;
}

/** Moves a card among those of its status. `follow` is told how far the dragged card is from its place. */
export function createListDrag(initial: List, follow: (offset: number) => void) {
  let list = initial;
  const heights = new Map<string, number>();
  // A source other than null means that a drag is under way. Source and target are set and cleared
  // together.
  const state = createSignal<{ source: number | null; target: number | null; isSaving: boolean }>({
    source: null,
    target: null,
    isSaving: false,
  });

  // Finds the row under the centre of the dragged card. With three rows of 60 the bottoms are 60,
  // 120 and 180; the first card moved by 50 has its centre at 80, which gives index 1. Past the
  // last bottom the last row counts, and the clamp then keeps the result between the first and
  // last row of the same status. This relies on rows of one status standing together.
  function targetOf(source: number, translation: number): number {
    const { rows } = list;
    const sizes = rows.map((row) => heights.get(rowKeyOf(row)) ?? UNMEASURED_ROW_HEIGHT);
    let sum = 0;
    const bottoms = sizes.map((size) => (sum += size));
    const centre = bottoms[source]! - sizes[source]! / 2 + translation;
    const under = bottoms.findIndex((bottom) => bottom > centre);
    const isAlike = (row: PlanningOccurrence) => row.status === rows[source]?.status;
    return clamp(under < 0 ? rows.length - 1 : under, rows.findIndex(isAlike), rows.findLastIndex(isAlike));
  }

  function move(translation: number) {
    const { source, target } = state.get();
    if (source === null || !list.rows[source]) return;
    follow(translation);
    const next = targetOf(source, translation);
    // Stops here while the target stays the same, so the feedback marks each change of place and
    // not each movement.
    if (next === target) return;
    selectionFeedback();
    changeFields(state, { target: next });
  }

  // The inner splice runs first, so the target index applies to the list without the card: moving
  // a from 0 to 2 in a, b, c gives b, c, a.
  function reorder(from: number, to: number) {
    const ids = list.rows.map((row) => row.intentionId);
    ids.splice(to, 0, ...ids.splice(from, 1));
    changeFields(state, { isSaving: true });
    const settle = () => changeFields(state, { isSaving: false });
    // A failed save settles as well; otherwise isSaving would block every later step and drag.
    list.onReorder(ids).then(settle, settle);
  }

  // Moves once more so that the final translation decides the target. Source and target are read
  // before they are cleared, and the drag is over before the new order goes out.
  function finish(translation: number, isDropped: boolean) {
    move(translation);
    const { source, target } = state.get();
    if (source === null || target === null) return;
    changeFields(state, { source: null, target: null });
    follow(0);
    list.onDragActiveChange(false);
    if (isDropped && target !== source) reorder(source, target);
  }

  return {
    state,
    move,
    finish,
    update: (next: List) => void (list = next),
    measure: (row: PlanningOccurrence, height: number) => void heights.set(rowKeyOf(row), height),
    start(index: number) {
      // One drag at a time: a second start would overwrite the source of the first.
      if (state.get().source !== null) return;
      follow(0);
      changeFields(state, { source: index, target: index });
      list.onDragActiveChange(true);
      lightImpactFeedback();
    },
    /** One place up or down, for those who do not drag. */
    step(index: number, delta: number) {
      // Undefined beyond either end of the list, which the next line turns into no step.
      const neighbour = list.rows[index + delta];
      if (state.get().isSaving || !neighbour || neighbour.status !== list.rows[index]?.status) return;
      selectionFeedback();
      reorder(index, index + delta);
    },
  };
}
