/*
 * Wraps the app's content with the chat where the companion is available, and passes it through
 * unchanged elsewhere. The late chat is created from the wallet of the outer context, then takes
 * that context's place for everything inside. Its engine starts to load only after the launch has
 * finished.
 */
import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { SmartWylaContext } from "@/companion/store/SmartWylaProvider";
import { useAppLaunchFinished } from "@/core/launch/AppLaunchProvider";
import { createSignal, type ReadonlySignal, useSignal } from "@/core/state/signal";
import type { ChatEngine } from "./engine/chatEngine";
import { createLateChat } from "./engine/createLateChat";

/**
 * The default signal holds null, so `useChatEngine` also works without the provider.
 */
const ChatEngineContext = createContext<ReadonlySignal<ChatEngine | null>>(createSignal(null));

/** Stands inside the companion's provider, and adds the chat to what `useSmartWyla` gives. */
export function WylaChatProvider({ children }: PropsWithChildren) {
  return isCompanionAvailable() ? <RunningChat>{children}</RunningChat> : children;
}

function RunningChat({ children }: PropsWithChildren) {
  const wallet = use(SmartWylaContext);
  // Created once for each mount; a later change of the context value doesn't make another.
  const [late] = useState(() => createLateChat(wallet));
  const isLaunched = useAppLaunchFinished();
  useEffect(() => late.keep(), [late]);
  // `void` keeps the result from React, which would take it for a cleanup function.
  useEffect(() => void (isLaunched && late.load()), [isLaunched, late]);
  return (
    <SmartWylaContext value={late.wyla}>
      <ChatEngineContext value={late.engine}>{children}</ChatEngineContext>
    </SmartWylaContext>
  );
}

/** Null until its code is loaded, and in an app without a backend. */
export function useChatEngine(): ChatEngine | null {
  return useSignal(use(ChatEngineContext));
}
