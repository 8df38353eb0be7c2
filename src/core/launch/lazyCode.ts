import { type ComponentType, useEffect } from "react";
import { captureError } from "@/core/errors/captureError";
import { createSignal, useSignal } from "@/core/state/signal";
import { TYPED_SAVE_DELAY } from "@/core/storage/keepTyped";
import { restartApp } from "@/platform/restartApp";

/** The props of the component that a module exports under a name. */
export type PropsOf<Module, Name extends keyof Module> =
  Module[Name] extends ComponentType<infer Props> ? Props & object : never;

type CodeState<Props> =
  | { status: "absent" | "loading" | "failed" }
  | { status: "loaded"; Component: ComponentType<Props> };

/**
 * A component whose code is loaded once, when it is first wanted. React's own `lazy` would keep a
 * failure for good, and holds back what has arrived until its fallback has stood for 300 ms.
 */
export function createLazyCode<Module, Name extends keyof Module>(
  importModule: () => Promise<Module>,
  name: Name,
) {
  type Props = PropsOf<Module, Name>;
  const state = createSignal<CodeState<Props>>({ status: "absent" });
  let isWanted = false;

  async function load(isRetry = false) {
    isWanted = true;
    const { status } = state.get();
    if (status === "loading" || status === "loaded") return;
    state.set({ status: "loading" });
    try {
      state.set({ status: "loaded", Component: (await importModule())[name] as ComponentType<Props> });
    } catch (error) {
      captureError(error, { operation: "launch.code.load", safeMessage: "Could not load a view's code" });
      if (isRetry) await fetchPageAnew();
      state.set({ status: "failed" });
    }
  }

  /** An update may have taken the file away, and only a new page knows the new one. */
  async function fetchPageAnew() {
    if (!(await isServerThere())) return;
    // What was typed last is saved by then.
    await new Promise((resolve) => setTimeout(resolve, 2 * TYPED_SAVE_DELAY));
    if (isWanted) await restartApp();
  }

  /** What has failed is not told again at the next opening: that tries anew. */
  function forgetFailure() {
    isWanted = false;
    if (state.get().status === "failed") state.set({ status: "absent" });
  }

  return { state, load: () => load(), retry: () => load(true), forgetFailure };
}

/** Without it a new page would be an empty one. */
async function isServerThere(): Promise<boolean> {
  const answer = await fetch("/", { cache: "no-store" }).catch(() => null);
  return answer?.ok === true;
}

type LazyCode<Module, Name extends keyof Module> = ReturnType<typeof createLazyCode<Module, Name>>;

export function useLazyCode<Module, Name extends keyof Module>(
  code: LazyCode<Module, Name>,
  isWanted: boolean,
): CodeState<PropsOf<Module, Name>> {
  useEffect(() => {
    if (!isWanted) return;
    void code.load();
    return code.forgetFailure;
  }, [code, isWanted]);
  return useSignal(code.state);
}
