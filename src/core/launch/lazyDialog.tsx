import { type ComponentType, useRef, useState } from "react";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { appStrings } from "@/core/texts/appStrings";
import { createLazyCode, type PropsOf, useLazyCode } from "./lazyCode";

interface DialogProps {
  visible?: boolean;
  onDismiss?: () => void;
}

interface Options<Props> {
  /** Whether it lies over what the user is writing: then no retry may begin the page anew. */
  keepsPage?: (props: Props) => boolean;
}

/**
 * A dialog or sheet whose code is loaded when it is first `visible`; without that prop, when it is
 * first drawn. If the code cannot be had, a message offers another try, and closing it dismisses the dialog.
 */
export function lazyDialog<Module, Name extends keyof Module>(
  importModule: () => Promise<Module>,
  name: Name,
  { keepsPage }: Options<PropsOf<Module, Name>> = {},
): ComponentType<PropsOf<Module, Name>> {
  const code = createLazyCode(importModule, name);
  return function LazyDialog(props) {
    const { visible = true, onDismiss } = props as DialogProps;
    const state = useLazyCode(code, visible);
    if (state.status === "loaded") return <state.Component {...props} />;
    if (state.status !== "failed" || !visible) return null;
    return <LoadFailure onDismiss={onDismiss} onRetry={keepsPage?.(props) ? code.load : code.retry} />;
  };
}

function LoadFailure({ onDismiss, onRetry }: Pick<DialogProps, "onDismiss"> & { onRetry: () => void }) {
  const [isShown, setShown] = useState(true);
  // The bar reports a press on its action as a dismissal too.
  const isRetried = useRef(false);
  function retry() {
    isRetried.current = true;
    onRetry();
  }
  function dismiss() {
    if (isRetried.current) return;
    setShown(false);
    onDismiss?.();
  }
  return (
    <AppPortal>
      <AppSnackbar
        action={{ label: appStrings.common.retry, onPress: retry }}
        onDismiss={dismiss}
        tone="error"
        visible={isShown}
      >
        {appStrings.common.loadFailed}
      </AppSnackbar>
    </AppPortal>
  );
}
