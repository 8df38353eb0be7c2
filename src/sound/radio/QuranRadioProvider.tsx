import { createContext, type PropsWithChildren, use, useLayoutEffect, useState } from "react";
import { createSignal, type ReadonlySignal, useSignal } from "@/core/state/signal";
import { createQuranRadio, type QuranRadioContext } from "./quranRadio";

const RadioContext = createContext<ReadonlySignal<QuranRadioContext | null>>(createSignal(null));

export function QuranRadioProvider({ children }: PropsWithChildren) {
  const [radio] = useState(createQuranRadio);
  useLayoutEffect(() => radio.start(), [radio]);
  return <RadioContext value={radio.context}>{children}</RadioContext>;
}

/** Null where there is no radio. */
export function useQuranRadio(): QuranRadioContext | null {
  return useSignal(use(RadioContext));
}

/** For a store that follows the radio without being drawn. */
export function useQuranRadioSignal(): ReadonlySignal<QuranRadioContext | null> {
  return use(RadioContext);
}
