import { useEffect, useState } from "react";
import { createLatest } from "@/core/async/latest";
import { changeFields, createSignal, useSignal } from "@/core/state/signal";
import { localExamSections } from "./examSections";
import type { PackCatalog } from "./packCatalog";
import { DEFAULT_PACK_EXPERIMENTS, type PackExperiments } from "./packExperiments";
import { packSession } from "./packSession";
import { type PackFailureReason, packFailureReason } from "./sendPackRequest";
import type { PackCovers } from "./storedPackCovers";

export interface PackCatalogState {
  status: "loading" | "ready" | "error";
  catalog: PackCatalog | null;
  /** Why the last request failed, also while an older catalog is shown. */
  reason: PackFailureReason | null;
}

/** Asks for a fresh catalog whenever its view is shown; views that ask at the same time share the request. */
export function usePackCatalog(enabled = true): PackCatalogState & { reload: () => Promise<void> } {
  const [view] = useState(createCatalogView);
  useEffect(() => {
    if (!enabled) return;
    void view.reload();
    return view.dropAnswer;
  }, [enabled, view]);
  return { ...useSignal(view.state), reload: view.reload };
}

function createCatalogView() {
  const waiting = (catalog: PackCatalog | null): PackCatalogState => ({
    status: catalog ? "ready" : "loading",
    catalog,
    reason: null,
  });
  const state = createSignal(waiting(packSession.sessionPackCatalog()));
  const begin = createLatest();

  async function reload() {
    const isLatest = begin();
    changeFields(state, waiting(state.get().catalog));
    try {
      const catalog = await packSession.requestCatalog();
      if (isLatest()) state.set({ status: "ready", catalog, reason: null });
    } catch (error) {
      const status = state.get().catalog ? "ready" : "error";
      if (isLatest()) changeFields(state, { status, reason: packFailureReason(error) });
    }
  }
  return { state, reload, dropAnswer: () => void begin() };
}

/** The seed is null until it has been read. */
export function usePackExperiments(): { experiments: PackExperiments; seed: string | null } {
  const record = useSignal(packSession.experiments);
  useEffect(() => void packSession.experiments.load(), []);
  return { experiments: record?.experiments ?? DEFAULT_PACK_EXPERIMENTS, seed: record?.seed ?? null };
}

/** Null until they have been read. */
export function useKnownPackCovers(): PackCovers | null {
  useEffect(() => void packSession.covers.load(), []);
  return useSignal(packSession.covers) ?? null;
}

/** The catalog of an earlier day. It stays as the view first saw it, unless the server refuses the region. */
export function useStoredPackCatalog(): { ready: boolean; catalog: PackCatalog | null } {
  const [shown, setShown] = useState(packSession.stored.get);
  useEffect(() => {
    function follow() {
      const stored = packSession.stored.get();
      setShown((before) => (before === undefined || stored === null ? stored : before));
    }
    follow();
    void packSession.stored.load();
    return packSession.stored.subscribe(follow);
  }, []);
  return { ready: shown !== undefined, catalog: shown?.catalog ?? null };
}

/** The exams that the user may choose; null while the first catalog is on its way. */
export function useExamSections(enabled = true) {
  const { status, catalog } = usePackCatalog(enabled);
  const remembered = usePackExperiments();
  const experiments = catalog?.experiments ?? remembered.experiments;
  const offered = catalog && experiments.examPacks === "on" ? localExamSections(catalog) : [];
  return { exams: status === "loading" ? null : offered, catalog, experiments, seed: remembered.seed };
}
