/*
 * Runs the companion's commands and takes them back. Each command prepares its records, passes its
 * write to `logged` under an operation id, and changes the held cards, drafts or suggestions only
 * if the operation ran this time. `logged` also notes the earlier state in the change log.
 * `revert` finds that note by the same id, restores the earlier state and marks the operation as
 * undone.
 */
import { CARD_LIMITS, type CardContent, cleanText, editCardContent } from "@/cards/content/cardContent";
import type { CardDraft } from "@/cards/content/types";
import { markActionUndone, runLoggedAction } from "@/cards/database/actionLog";
import { updateWylaNote, writeCardContent } from "@/cards/database/cardWrites";
import { detachDrafts, insertDrafts, insertSuggestion } from "@/cards/database/draftWrites";
import type { GeneratedBatch, GenerationOrigin } from "@/cards/drafts/generatedBatches";
import type { StoreParts } from "@/cards/store/storeParts";
import { asString } from "@/core/parse";
import type { SqlRunner } from "@/platform/sql";
import type { LoggedChange } from "./changeLog";
import { discard, dismissSuggestion, requireContent, rewriteCard } from "./draftChanges";
import { commandedDraft, type DraftFields, type DraftPlacement, generatedDrafts, safeId } from "./newDrafts";
import { requireCard, showCard, showChangedDrafts, showNewDrafts } from "./shownChanges";

// What the companion changes by himself: once for each operation id, and so that it can be undone.

/** Null keeps the card's own text. */
export interface Refinement {
  cardId: string;
  /**
   * The version for which the texts were written. If the card has another one by now, the
   * refinement becomes a suggestion.
   */
  baseVersion: number;
  front: string | null;
  back: string | null;
  /**
   * An empty string is not null, so it takes the place of the card's hint.
   */
  hint: string | null;
}

/** False, with nothing written, when the operation ran before. `write` must use the runner that it is given. */
async function logged(
  { core }: StoreParts,
  operationId: string,
  { kind, targetId = null, before = null }: Pick<LoggedChange, "kind"> & Partial<LoggedChange>,
  write: (runner: SqlRunner) => Promise<unknown>,
): Promise<boolean> {
  // `after` holds only the target id, which is what the change log reads back after a restart.
  const entry = { operationId, kind, createdAt: core.now(), before, after: { targetId } };
  const ran = await runLoggedAction(entry, write);
  // Noted here as well, so that `revert` works in this run without reading the log again.
  if (ran) core.log.changes.set(operationId, { kind, targetId, before, undone: false });
  return ran;
}

export async function enable(parts: StoreParts, operationId: string, tabEnabled: boolean): Promise<void> {
  const before = (await parts.settings.read())?.tabEnabled;
  if (before === undefined) throw new Error("settings_failed");
  // The logged write is empty, because the settings are written through `parts.settings`. That
  // update also runs for a repeated id, so a retry can finish what failed the first time, while
  // the log keeps the first `before`.
  await logged(parts, operationId, { kind: "enable", before }, async () => undefined);
  if (!(await parts.settings.updateSettings({ tabEnabled, wylaOffer: "used" })))
    throw new Error("settings_failed");
}

export async function draft(parts: StoreParts, operationId: string, fields: DraftFields): Promise<void> {
  const made = commandedDraft(parts.core, operationId, fields);
  const change = { kind: "draft", targetId: made.id };
  if (await logged(parts, operationId, change, (runner) => insertDrafts([made], runner))) {
    showNewDrafts(parts.core, [made]);
  }
}

/**
 * Relies on the `generate:` prefix that `generatedDrafts` puts on its operation ids. Drafts from
 * commands have other ids and are never detached.
 */
const isGenerated = ({ operationId }: CardDraft) => operationId?.startsWith("generate:");

export async function addGenerated(
  parts: StoreParts,
  requestId: string,
  batches: readonly GeneratedBatch[],
  placement: DraftPlacement,
  origin: GenerationOrigin | null,
): Promise<number> {
  const { core } = parts;
  const drafts = generatedDrafts(core, requestId, batches, placement, origin);
  // Beside another answer for the same card they would count as a split of it, and its progress would go.
  // The earlier answer may hold what the user wrote into it, so it stays, as a card of its own.
  const replaced = drafts[0]?.replacesCardId;
  // `approve` counts the drafts for each card. One old answer and one new draft would make two,
  // and the card would be replaced; with the old one detached, the count is one and the card is
  // rewritten in place.
  const outdated = core.state
    .get()
    .drafts.filter((old) => replaced && old.replacesCardId === replaced && isGenerated(old))
    .map((old) => ({ ...old, replacesCardId: null, baseVersion: null }));
  const ran = await logged(parts, `generate:${requestId}`, { kind: "generate" }, async (runner) => {
    await detachDrafts(outdated, runner);
    await insertDrafts(drafts, runner);
  });
  if (ran) {
    showChangedDrafts(core, outdated);
    showNewDrafts(core, drafts);
  }
  // The number of drafts in the answer, also when the request had run before and nothing was
  // added.
  return drafts.length;
}

/** A card that the user has changed meanwhile stays theirs, and gets a suggestion. */
export async function refine(
  parts: StoreParts,
  operationId: string,
  wanted: Refinement,
): Promise<"applied" | "suggested"> {
  const { core } = parts;
  const { cardId, baseVersion } = wanted;
  const card = requireCard(core, cardId);
  const { kind, front, back, hint } = requireContent({
    ...card,
    front: wanted.front ?? card.front,
    back: wanted.back ?? card.back,
    hint: wanted.hint ?? card.hint,
  });
  // Reused for both the edited card and the suggestion, so the user is offered exactly what would
  // have been applied.
  const content = { kind, front, back, hint };
  const createdAt = core.now();
  const edited = editCardContent(card, content, card.wylaNote, createdAt);
  const suggestion = {
    id: `sg-${safeId(operationId)}`,
    cardId,
    baseVersion,
    ...content,
    operationId,
    createdAt,
  };
  const before = { kind, front: card.front, back: card.back, hint: card.hint, version: card.version };
  // Set inside the write, and so stays false when `logged` skips it.
  let isApplied = false;
  const ran = await logged(
    parts,
    operationId,
    { kind: "refine", targetId: cardId, before },
    async (runner) => {
      // The held version is compared first, then the database gets `baseVersion` too, as it may
      // refuse the write. With base 4 and the card at 5, no write is tried and the suggestion is
      // stored instead.
      isApplied = card.version === baseVersion && (await writeCardContent(runner, edited, baseVersion));
      if (!isApplied) await insertSuggestion(suggestion, runner);
    },
  );
  if (isApplied) showCard(core, edited);
  else if (ran) core.patch({ suggestions: [...core.state.get().suggestions, suggestion] });
  return isApplied ? "applied" : "suggested";
}

export async function explain(
  parts: StoreParts,
  operationId: string,
  cardId: string,
  text: string,
): Promise<void> {
  const card = requireCard(parts.core, cardId);
  const wylaNote = cleanText(text, CARD_LIMITS.wylaNote);
  const updatedAt = parts.core.now();
  const change = { kind: "explain", targetId: cardId, before: card.wylaNote };
  if (
    await logged(parts, operationId, change, (runner) => updateWylaNote(cardId, wylaNote, updatedAt, runner))
  ) {
    showCard(parts.core, { ...card, wylaNote, updatedAt });
  }
}

export async function revert(parts: StoreParts, operationId: string): Promise<void> {
  const { core } = parts;
  const change = core.log.changes.get(operationId);
  if (!change || change.undone) throw new Error("nothing_to_undo");
  // Taking back comes first. If it throws, the change isn't marked as undone and can be tried
  // again.
  await takeBack(parts, operationId, change);
  await markActionUndone(operationId, core.now());
  change.undone = true;
}

async function takeBack({ core, settings }: StoreParts, operationId: string, change: LoggedChange) {
  const { kind, targetId, before } = change;
  const { drafts, suggestions } = core.state.get();
  const isOwn = (record: { operationId: string | null }) => record.operationId === operationId;
  if (kind === "enable") {
    if (!(await settings.updateSettings({ tabEnabled: before === true }))) throw new Error("settings_failed");
  } else if (kind === "draft" || kind === "generate") {
    // Only drafts still in the list are discarded. Cards already made from others of the same
    // operation stay.
    const ids = drafts.filter(isOwn).map(({ id }) => id);
    await discard(core, ids);
  } else if (kind === "refine") {
    // A suggestion still in the list means that its text was never put on the card, so dropping it
    // is enough. Otherwise the earlier content is written back over the card's present version.
    // Without a logged `before`, the null id ends in "missing_card".
    const suggestion = suggestions.find(isOwn);
    if (suggestion) await dismissSuggestion(core, suggestion.id);
    else await rewriteCard(core, requireCard(core, before ? targetId : null), before as CardContent);
  } else if (kind === "explain") {
    // A card that had no note gets an empty one.
    const card = { ...requireCard(core, targetId), wylaNote: asString(before) ?? "", updatedAt: core.now() };
    await updateWylaNote(card.id, card.wylaNote, card.updatedAt);
    showCard(core, card);
  } else throw new Error("nothing_to_undo");
}
