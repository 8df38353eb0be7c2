import { useEffect, useState } from "react";
import { Animated, Easing, Keyboard, Pressable, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { chatTones } from "@/chat/look/chatTones";
import { NewAnswer } from "@/chat/thread/NewAnswer";
import { between, glide } from "@/companion/portrait/motions";
import { DialogContentTheme } from "@/core/dialogs/DialogContentTheme";
import { type OverlayScope, OverlayScopeProvider } from "@/core/dialogs/overlayScope";
import { useBackAction } from "@/core/dialogs/useBackAction";
import { KeyboardAvoidingArea } from "@/core/keyboard/KeyboardAvoidingArea";
import { useKeyboardVisible } from "@/core/keyboard/useKeyboardVisible";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { motion, radius, space } from "@/core/look/theme";
import { changeFields, useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { useWholeWindow } from "@/platform/keyboard";
import { leftToRight } from "@/platform/view/viewStyles";
import { useChat } from "./ChatContext";
import { ChatView } from "./ChatView";
import { WalletView } from "./WalletView";

/** The chat over whatever page is shown, from its opening to its closing. */
export function ChatSheet({ scope, onDismiss }: { scope: OverlayScope; onDismiss(): void }) {
  const theme = useTheme();
  const { colors } = theme;
  const insets = useSafeAreaInsets();
  const { engine, sheet } = useChat();
  const isWallet = useSignal(engine.state, (chat) => chat.panel === "wallet");
  const isKeyboardUp = useKeyboardVisible();
  const { height } = useWholeWindow();
  const isStill = useReduceMotion();
  const [entrance] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const entering = glide(entrance, 1, motion.standard, Easing.out(Easing.cubic));
    entering.start();
    return entering.stop;
  }, [entrance]);

  // A field of the page below would go on taking what is typed.
  useEffect(() => Keyboard.dismiss(), []);

  function goBack() {
    const { panel, walletFromChat } = engine.state.get();
    if (panel === "wallet" && walletFromChat) engine.onOpen();
    else if (sheet.get().vaultOpen) changeFields(sheet, { vaultOpen: false });
    else onDismiss();
  }
  useBackAction(true, goBack, scope);

  return (
    <View accessibilityViewIsModal aria-modal onAccessibilityEscape={goBack} style={StyleSheet.absoluteFill}>
      <NewAnswer />
      <Animated.View
        style={[StyleSheet.absoluteFill, { backgroundColor: colors.backdrop, opacity: entrance }]}
      />
      <KeyboardAvoidingArea
        style={[styles.frame, { paddingTop: insets.top + (isKeyboardUp ? space.xxs : space.xl) }]}
      >
        <Pressable
          aria-label={appStrings.smartWyla.close}
          onPress={() => onDismiss()}
          role="button"
          style={StyleSheet.absoluteFill}
        />
        <Animated.View
          style={[
            styles.sheet,
            {
              backgroundColor: isWallet ? colors.surface : chatTones(theme).sheet,
              borderColor: colors.outlineVariant,
              paddingBottom: isKeyboardUp ? space.xs : Math.max(space.sm, insets.bottom),
              transform: [{ translateY: between(entrance, isStill ? 0 : height, 0) }],
            },
          ]}
          testID="chat-sheet"
        >
          <OverlayScopeProvider value={scope}>
            <DialogContentTheme>{isWallet ? <WalletView /> : <ChatView />}</DialogContentTheme>
          </OverlayScopeProvider>
        </Animated.View>
      </KeyboardAvoidingArea>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { ...leftToRight, alignItems: "center", flex: 1, justifyContent: "flex-end" },
  sheet: {
    borderBottomWidth: 0,
    borderTopLeftRadius: radius.sheet,
    borderTopRightRadius: radius.sheet,
    borderWidth: StyleSheet.hairlineWidth,
    flex: 1,
    maxHeight: 920,
    maxWidth: 640,
    overflow: "hidden",
    width: "100%",
  },
});
