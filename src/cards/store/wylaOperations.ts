/*
 * Turns the companion's requests into jobs on the cards: each writing method wraps one call,
 * `inTurn` hands it to `loading.change`, and the module with its code is imported inside that
 * turn. Jobs from `loggedChanges` get the whole of `parts` and an operation or request id, while
 * approving and deciding on drafts get `core` alone. `fingerprint` stands apart: it waits for no
 * turn and reads the log and the state as they are at the call, so that two of its texts can be
 * compared.
 */
import type { CardContentInput } from "@/cards/content/cardContent";
import type { CardDraft, CardSuggestion } from "@/cards/content/types";
import type { GeneratedBatch, GenerationOrigin } from "@/cards/drafts/generatedBatches";
import type { Refinement } from "@/cards/wyla/loggedChanges";
import type { DraftFields, DraftPlacement } from "@/cards/wyla/newDrafts";
import type { StoreParts } from "./storeParts";

export type WylaCardOperations = ReturnType<typeof createWylaCardOperations>;

/**
 * How the companion's work reaches the cards. Each runs in the store's turn and reads the drafts there,
 * so that two approvals of one draft make one card. Their code is loaded on first use.
 */
export function createWylaCardOperations(parts: StoreParts) {
  const { core, loading, settings } = parts;
  // Two steps: the loader is bound once for each module, the job at each call. Since the import is
  // awaited within the turn, one that fails throws before the job has touched anything.
  const inTurn =
    <Code>(load: () => Promise<Code>) =>
    <T>(job: (code: Code) => Promise<T>): Promise<T> =>
      loading.change(async () => job(await load()));
  const logged = inTurn(() => import("@/cards/wyla/loggedChanges"));
  const decided = inTurn(() => import("@/cards/wyla/draftChanges"));
  const approving = inTurn(() => import("@/cards/wyla/approve"));

  return {
    enable: (operationId: string, tabEnabled: boolean) =>
      logged((code) => code.enable(parts, operationId, tabEnabled)),
    draft: (operationId: string, fields: DraftFields) =>
      logged((code) => code.draft(parts, operationId, fields)),
    refine: (operationId: string, wanted: Refinement) =>
      logged((code) => code.refine(parts, operationId, wanted)),
    explain: (operationId: string, cardId: string, text: string) =>
      logged((code) => code.explain(parts, operationId, cardId, text)),
    addGenerated: (
      requestId: string,
      batches: readonly GeneratedBatch[],
      placement: DraftPlacement,
      origin: GenerationOrigin | null = null,
    ) => logged((code) => code.addGenerated(parts, requestId, batches, placement, origin)),
    revert: (operationId: string) => logged((code) => code.revert(parts, operationId)),

    approve: (draftIds: readonly string[]) => approving((code) => code.approve(core, draftIds)),
    discard: (draftIds: readonly string[]) => decided((code) => code.discard(core, draftIds)),
    editDraft: (draft: CardDraft, content: CardContentInput) =>
      decided((code) => code.editDraft(core, draft, content)),
    setDraftsChapter: (draftIds: readonly string[], chapterId: string | null) =>
      decided((code) => code.setDraftsChapter(core, draftIds, chapterId)),
    applySuggestion: (suggestion: CardSuggestion) =>
      decided((code) => code.applySuggestion(core, suggestion)),
    dismissSuggestion: (suggestionId: string) =>
      decided((code) => code.dismissSuggestion(core, suggestionId)),

    /** Another text as soon as the operation was undone or its result touched. */
    fingerprint(operationId: string): string {
      const change = core.log.changes.get(operationId);
      // Not valid JSON, so it cannot equal the text of an operation that the log knows.
      if (!change) return "unknown";
      const { kind, undone, targetId } = change;
      const { drafts, suggestions } = core.state.get();
      const isOwn = (record: { operationId: string | null }) => record.operationId === operationId;
      // The setting is the whole result here; switching the tab by hand changes the text as well.
      if (kind === "enable") return JSON.stringify([undone, settings.state.get().settings.tabEnabled]);
      if (kind === "draft") {
        // By name, since a draft that was read back holds its fields in another order.
        const fields = drafts.filter(isOwn).map((draft) => Object.entries(draft).sort());
        return JSON.stringify([undone, fields]);
      }
      // Other kinds may have a target card, suggestions or both. With neither, the text is that of
      // `[undone, null, []]`.
      const card = targetId === null ? null : core.findCard(targetId);
      // A card that is gone leaves null in place of the list, so deleting it changes the text too.
      const content = card && [card.version, card.front, card.back, card.hint, card.wylaNote];
      return JSON.stringify([undone, content, suggestions.filter(isOwn).map(({ id }) => id)]);
    },
  };
}
