import type { ComponentType } from "react";
import { useAppLaunchFinished } from "./AppLaunchProvider";
import { createLazyCode, type PropsOf, useLazyCode } from "./lazyCode";

/** A view that the app is whole without: its code is loaded once the first screen stands, and nothing waits for it. */
export function lazyPart<Module, Name extends keyof Module>(
  importModule: () => Promise<Module>,
  name: Name,
): ComponentType<PropsOf<Module, Name>> {
  const code = createLazyCode(importModule, name);
  return function LazyPart(props) {
    const state = useLazyCode(code, useAppLaunchFinished());
    return state.status === "loaded" ? <state.Component {...props} /> : null;
  };
}
