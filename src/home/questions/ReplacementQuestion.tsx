/*
 * Asks before a planned intention takes the place of the text in the field. The request waits in
 * the draft: confirming passes it to choosePlanned, and cancelling or dismissing clears it and
 * changes nothing else.
 */
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { usePresence } from "@/core/kit/usePresence";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { useHome } from "@/home/session/useHome";

const texts = appStrings.planning.focusReplacement;

/** A planned intention was chosen while another text stands in the field. */
export function ReplacementQuestion() {
  const { draft, isFocused } = useHome();
  const request = useSignal(draft.state, (state) => state.replacement);
  // Leaving home hides the question but keeps the request, so it is asked again on return.
  const isVisible = request !== null && isFocused;
  const keep = () => draft.change({ replacement: null });
  // Returning here keeps the hook order intact, because all hooks of this component have run by
  // now.
  if (!usePresence(isVisible)) return null;
  return (
    <AppPortal>
      <GlassDialog
        actions={[
          { label: texts.confirm, tone: "primary", onPress: () => request && draft.choosePlanned(request) },
          { label: texts.cancel, onPress: keep },
        ]}
        description={texts.description}
        icon="swap-horizontal"
        onDismiss={keep}
        title={texts.title}
        visible={isVisible}
      />
    </AppPortal>
  );
}
