/*
 * Creates one Quran radio for the tree below it, runs it while mounted, and hands out its signal
 * through context.
 */
import { createContext, type PropsWithChildren, use, useLayoutEffect, useState } from "react";
import { createSignal, type ReadonlySignal } from "@/core/state/signal";
import { createSignalHook } from "@/core/state/storeContext";
import { createQuranRadio, type QuranRadioContext } from "./quranRadio";

const RadioContext = createContext<ReadonlySignal<QuranRadioContext | null>>(createSignal(null));

export function QuranRadioProvider({ children }: PropsWithChildren) {
  // Passed as an initializer, so later renders keep the same radio. The effect's cleanup is the
  // function that `start` returns.
  const [radio] = useState(createQuranRadio);
  useLayoutEffect(() => radio.start(), [radio]);
  return <RadioContext value={radio.context}>{children}</RadioContext>;
}

/** For a store that follows the radio without being drawn. */
export function useQuranRadioSignal(): ReadonlySignal<QuranRadioContext | null> {
  return use(RadioContext);
}

/** Null where there is no radio. */
export const useQuranRadio = createSignalHook(useQuranRadioSignal);
