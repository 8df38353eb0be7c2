import { type ComponentType, useEffect } from "react";
import { captureError } from "@/core/errors/captureError";
import { createSignal, useSignal } from "@/core/state/signal";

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

  async function load() {
    const { status } = state.get();
    if (status === "loading" || status === "loaded") return;
    state.set({ status: "loading" });
    try {
      state.set({ status: "loaded", Component: (await importModule())[name] as ComponentType<Props> });
    } catch (error) {
      captureError(error, { operation: "launch.code.load", safeMessage: "Could not load a view's code" });
      state.set({ status: "failed" });
    }
  }

  /** What has failed is not told again at the next opening: that tries anew. */
  function forgetFailure() {
    if (state.get().status === "failed") state.set({ status: "absent" });
  }

  return { state, load, forgetFailure };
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
