/*
 * Shows a room's link in a row that copies it when pressed. The state goes from idle to copying
 * and then to copied, or back to idle with a call of `onFailure`. An effect ends the copied state
 * after a while, and label, icon and press handling all follow from the state.
 */
import { useEffect, useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { ActivityIndicator, Icon, useTheme } from "react-native-paper";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { radius, touchTarget, typeRoles } from "@/core/look/theme";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { copyText } from "@/platform/clipboard";

const texts = focusRoomsStrings.invites;
/**
 * How long the row says that the link was copied, 2.2 seconds.
 */
const COPIED_MS = 2200;

interface Props {
  url: string;
  disabled: boolean;
  stacked: boolean;
  onFailure(): void;
}

export function RoomLinkCopyRow({ url, disabled, stacked, onFailure }: Props) {
  const { primary, onSurfaceVariant } = useTheme().colors;
  const [state, setState] = useState<"idle" | "copying" | "copied">("idle");
  useEffect(() => {
    // Only "copied" runs out. Copying again within that time leaves the state, which clears the
    // old timer, and the next success gets its full 2.2 seconds.
    if (state !== "copied") return;
    const timer = setTimeout(() => setState("idle"), COPIED_MS);
    return () => clearTimeout(timer);
  }, [state]);

  async function copy() {
    selectionFeedback();
    // Disables the row until the clipboard has answered, so a second press cannot start another
    // copy.
    setState("copying");
    const isCopied = await copyText(url);
    setState(isCopied ? "copied" : "idle");
    if (!isCopied) onFailure();
  }
  const label = state === "copied" ? texts.linkCopied : texts.copyLink;

  // The two digits after the colour are its opacity in hex: "10" is 16 of 255, about 6 percent,
  // "24" about 14 and "40" about 25. This needs a `primary` in the form #rrggbb. The link is cut
  // at its head, so that its end, which tells one room from another, stays in sight.
  return (
    <Pressable
      aria-busy={state === "copying"}
      aria-label={`${label}: ${url}`}
      disabled={disabled || state === "copying"}
      onPress={() => void copy()}
      role="button"
      style={({ pressed }) => [
        styles.row,
        stacked && styles.stacked,
        { backgroundColor: primary + (pressed ? "24" : "10"), borderColor: `${primary}40` },
      ]}
    >
      <AppText ellipsizeMode="head" numberOfLines={1} style={[styles.link, { color: onSurfaceVariant }]}>
        {url.replace(/^https:\/\//, "")}
      </AppText>
      <View style={styles.action}>
        {state === "copying" ? (
          <ActivityIndicator size={16} />
        ) : (
          <Icon color={primary} size={16} source={state === "copied" ? "check" : "content-copy"} />
        )}
        <View>
          {/* Holds the place, so that the row keeps its size when the words change. */}
          <AppText aria-hidden style={[styles.label, styles.unseen]}>
            {texts.copyLink}
          </AppText>
          <AppText aria-live="polite" style={[styles.label, styles.over, { color: primary }]}>
            {label}
          </AppText>
        </View>
      </View>
    </Pressable>
  );
}

/**
 * The link is laid out from left to right in every language. `over` lies upon the `unseen` words
 * and takes no room of its own, so the hidden text alone gives the label its size.
 */
const styles = StyleSheet.create({
  row: {
    alignItems: "center",
    borderRadius: radius.row,
    borderWidth: StyleSheet.hairlineWidth,
    flexDirection: "row",
    gap: 8,
    justifyContent: "space-between",
    minHeight: touchTarget,
    paddingHorizontal: 12,
    paddingVertical: 8,
  },
  stacked: { flexDirection: "column" },
  link: {
    ...typeRoles.body,
    flexShrink: 1,
    fontSize: 13,
    lineHeight: 22,
    maxWidth: "100%",
    textAlign: "left",
    writingDirection: "ltr",
  },
  action: { alignItems: "center", flexDirection: "row-reverse", gap: 6 },
  label: { ...typeRoles.label, fontSize: 14, lineHeight: 22 },
  unseen: { opacity: 0, paddingLeft: 2 },
  over: { inset: 0, position: "absolute" },
});
