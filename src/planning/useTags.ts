import { useEffect, useState } from "react";
import { useIntentions } from "@/intentions/IntentionsProvider";
import type { IntentionCategory } from "@/intentions/records/categories";

/** Null for a tag that no longer exists; no entry for one that has not been read. */
export type TagsById = ReadonlyMap<string, IntentionCategory | null>;

export function useTags(ids: readonly (string | null)[]): TagsById {
  const getCategory = useIntentions((intentions) => intentions.getCategory);
  const isReady = useIntentions((intentions) => intentions.isReady);
  const revision = useIntentions((intentions) => intentions.categoryCatalogRevision);
  const [tags, setTags] = useState<TagsById>(new Map());
  // No id holds a line break.
  const wanted = [...new Set(ids.filter(Boolean))].sort().join("\n");

  useEffect(() => {
    if (!isReady || !wanted) return;
    let isCurrent = true;
    Promise.all(wanted.split("\n").map(async (id) => [id, await getCategory(id)] as const)).then(
      (read) => isCurrent && setTags((known) => new Map([...known, ...read])),
      () => undefined,
    );
    return () => void (isCurrent = false);
  }, [getCategory, isReady, revision, wanted]);
  return tags;
}

/** A tag that was deleted counts as none. */
export function existingTagId(id: string | null, tags: TagsById): string | null {
  return id !== null && tags.get(id) === null ? null : id;
}
