import { type ComponentType, useEffect } from "react";
import { useAppLaunchFinished } from "./AppLaunchProvider";
import { createLazyCode, type PropsOf, useLazyCode } from "./lazyCode";

const RETRY_MS = 3000;

/**
 * A view that the first screen is whole without: its code is loaded once that stands, and nothing
 * waits for it. What the app needs later on is asked for until it is there.
 */
export function lazyPart<Module, Name extends keyof Module>(
  importModule: () => Promise<Module>,
  name: Name,
  { isNeeded = false } = {},
): ComponentType<PropsOf<Module, Name>> {
  const code = createLazyCode(importModule, name);
  return function LazyPart(props) {
    const state = useLazyCode(code, useAppLaunchFinished());
    // Each failure is a state of its own, also one that follows the last at once.
    useEffect(() => {
      if (!isNeeded || state.status !== "failed") return;
      const timer = setTimeout(() => void code.load(), RETRY_MS);
      return () => clearTimeout(timer);
    }, [state]);
    return state.status === "loaded" ? <state.Component {...props} /> : null;
  };
}
