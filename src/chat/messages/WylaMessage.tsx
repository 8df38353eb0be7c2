/*
 * Shows an answer as rich text on a card, revealed word by word if asked. The full text and its
 * visible part go through the same reader: the full one gives the spoken label, the visible one
 * the drawn blocks. When useRevealText says that it is done, the copy button and the footer may
 * appear and the parent is told once. Holding, copying and reporting are left to the parent's
 * callbacks, and an action without a callback isn't offered.
 */
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { chatTones } from "@/chat/look/chatTones";
import { createRichTextReader } from "@/chat/text/richText";
import { spokenBlocks } from "@/chat/text/spokenText";
import { AppText } from "@/core/look/AppText";
import { space, touchTarget, typeRoles } from "@/core/look/theme";
import { useIconAlignedTextOffset } from "@/core/look/useIconAlignedTextOffset";
import { appStrings } from "@/core/texts/appStrings";
import { opensMenu } from "@/platform/view/opensMenu";
import { RichBlocks } from "./RichBlocks";
import { useRevealText } from "./useRevealText";

/** A shorter answer is copied through its menu. */
export const COPYABLE_REPLY = 280;
/**
 * Shorter than the 500 ms that Pressable waits by default.
 */
const HOLD_MS = 350;

const { chat: texts, reporting } = appStrings.smartWyla;

interface Props {
  text: string;
  reveal?: boolean;
  /** Once for each text, when all of it is visible. */
  onRevealed?: () => void;
  /** Comes when the whole text is there. */
  footer?: ReactNode;
  onHold?: () => void;
  /** Also what a long press does without `onHold`. */
  onReport?: () => void;
  onCopy?: () => void;
  copied?: boolean;
}

/** The companion's answer on its card. */
export function WylaMessage({
  text,
  reveal = false,
  onRevealed,
  footer,
  onHold,
  onReport,
  onCopy,
  copied,
}: Props) {
  const theme = useTheme();
  const { visible, done } = useRevealText(text, { enabled: reveal });
  // React calls createRichTextReader once, as the initializer, and keeps the function it returns,
  // so one reader serves this message through all its renders.
  const [read] = useState(createRichTextReader);
  const spoken = spokenBlocks(read(text));
  const blocks = read(visible);

  // The text last reported. If the effect runs again for the same text, for instance because done
  // went false and true again, the parent isn't told twice.
  const reported = useRef<string>(null);
  // As an effect event it calls the newest onRevealed without being a dependency, so a parent that
  // passes a new function on every render doesn't set the effect off.
  const report = useEffectEvent(() => onRevealed?.());
  useEffect(() => {
    if (!done || reported.current === text) return;
    reported.current = text;
    report();
  }, [done, text]);

  // Has to stay below the hooks, which must run in the same order on every render. With a footer
  // but no text, the card holds the footer alone.
  if (!text.trim() && !footer) return null;
  const hold = onHold ?? onReport;
  // These don't wait for the reveal and have no minimum length: an answer of 100 characters has no
  // copy button, but a screen reader can still copy it. The handler below takes every name other
  // than "copy" for a report.
  const actions = [
    ...(onCopy ? [{ name: "copy", label: texts.reply.copy }] : []),
    ...(onReport ? [{ name: "report", label: reporting.action }] : []),
  ];
  return (
    <View style={[styles.card, { backgroundColor: chatTones(theme).raised }]}>
      {blocks.length > 0 && (
        <Pressable
          {...(hold ? opensMenu(hold) : { tabIndex: -1 })}
          accessibilityActions={actions}
          aria-label={texts.his(spoken)}
          delayLongPress={HOLD_MS}
          onAccessibilityAction={({ nativeEvent }) =>
            (nativeEvent.actionName === "copy" ? onCopy : onReport)?.()
          }
          onLongPress={hold && (() => hold())}
          role="article"
          style={styles.answer}
        >
          <RichBlocks blocks={blocks} />
        </Pressable>
      )}
      {onCopy && done && spoken.length >= COPYABLE_REPLY ? (
        <CopyButton copied={copied} onPress={onCopy} />
      ) : null}
      {footer && done ? <View style={styles.footer}>{footer}</View> : null}
    </View>
  );
}

/**
 * The label that is read out and the one that is drawn come from different texts once copied is
 * set. The press event is kept from the parent's callback.
 */
function CopyButton({ copied, onPress }: { copied?: boolean; onPress: () => void }) {
  const color = useTheme().colors.onSurfaceVariant;
  const top = useIconAlignedTextOffset();
  return (
    <Pressable
      aria-label={copied ? texts.reply.copied : texts.reply.copyAction}
      hitSlop={4}
      onPress={() => onPress()}
      role="button"
      style={({ pressed }) => [styles.copy, pressed && styles.pressed]}
    >
      <Icon color={color} size={16} source={copied ? "check" : "content-copy"} />
      <AppText style={[styles.copyLabel, { color, top }]}>
        {copied ? texts.reply.copiedAction : texts.reply.copyAction}
      </AppText>
    </Pressable>
  );
}

/**
 * The copy button is at least touchTarget high for the finger, and its negative vertical margins
 * give part of that height back to the card.
 */
const styles = StyleSheet.create({
  card: {
    alignSelf: "stretch",
    borderRadius: 20,
    gap: space.sm,
    paddingHorizontal: space.md,
    paddingVertical: 14,
  },
  answer: { cursor: "auto" },
  footer: { gap: space.xs },
  copy: {
    alignItems: "center",
    alignSelf: "flex-start",
    flexDirection: "row-reverse",
    gap: space.xxs,
    marginLeft: -space.xs,
    marginVertical: -space.sm,
    minHeight: touchTarget,
    paddingHorizontal: space.xs,
  },
  pressed: { opacity: 0.6 },
  copyLabel: { ...typeRoles.label, fontSize: 13, lineHeight: 18 },
});
