import { useIsFocused } from "expo-router";
import { useEffect, useState } from "react";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { AppSnackbar, type SnackbarTone } from "@/core/dialogs/AppSnackbar";
import { createSignal, useSignal } from "@/core/state/signal";

export interface Notice {
  text: string;
  tone: SnackbarTone;
  action?: { label: string; onPress: () => void };
}

export const success = (text: string): Notice => ({ text, tone: "success" });
export const failure = (text: string): Notice => ({ text, tone: "error" });

const carried = createSignal<Notice | null>(null);

/** For a page that is about to leave: the next one shows the notice. */
export function carryNotice(notice: Notice): void {
  carried.set(notice);
}

/** A page's one message. It goes when the page is covered, so that its action is never pressed on another. */
export function useNotice(): [Notice | null, (notice: Notice | null) => void] {
  const [own] = useState(() => createSignal<Notice | null>(null));
  const notice = useSignal(own);
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused) return;
    own.set(carried.get());
    carried.set(null);
  }, [isFocused, own]);
  return [isFocused ? notice : null, own.set];
}

interface Props {
  notice: Notice | null;
  onDismiss: () => void;
  /** What it keeps free below itself: the tab bar, or a page's buttons. */
  inset?: number;
}

/** The height of a page's footer with one row of buttons. */
export const FOOTER_INSET = 76;

export function NoticeBar({ notice, onDismiss, inset = 0 }: Props) {
  if (!notice) return null;
  const { text, tone, action } = notice;
  return (
    <AppPortal>
      {/* Keyed, so that each message has its full time. */}
      <AppSnackbar
        key={text}
        visible
        tone={tone}
        action={action}
        onDismiss={onDismiss}
        wrapperStyle={{ bottom: inset }}
      >
        {text}
      </AppSnackbar>
    </AppPortal>
  );
}
