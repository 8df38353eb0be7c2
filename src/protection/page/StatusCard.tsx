/*
 * Shows the state of protection as a tinted shield with a title and description, and below it what
 * the user can do next. The status handed in picks the words and the part underneath: the setup
 * steps until setup is complete, then the switch for focus sessions and, when nothing stands in
 * the way, the buttons to the timer. Errors and settings are read from the protection context. The
 * flow is shared with the setup steps and with useActivation, which supplies the shield's scale
 * and the title shown after a fresh setup.
 */
import { Animated, StyleSheet, View } from "react-native";
import { Divider, Icon, useTheme } from "react-native-paper";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { returnToTab } from "@/core/kit/pageNavigation";
import { AppText } from "@/core/look/AppText";
import { GlassSurface } from "@/core/look/GlassSurface";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { ActionButton } from "./ActionButton";
import type { ProtectionStatus } from "./protectionStatus";
import { SettingRow } from "./SettingRow";
import { SetupSteps } from "./SetupSteps";
import { useActivation } from "./useActivation";
import type { SetupFlow } from "./useSetupFlow";

const texts = appStrings.focusProtection;

interface Props {
  status: ProtectionStatus;
  flow: SetupFlow;
  onStartFocus?: () => void;
}

/** How protection stands, and under it the setup or, once that is done, the way back to the timer. */
export function StatusCard({ status, flow, onStartFocus }: Props) {
  const { colors } = useTheme();
  const protection = useFocusProtection();
  const { hasNativeProtectionError: hasError, nativeStatus, settings } = protection;
  const { isSetUp, isProtecting } = status;
  // Called on every render, even when protection is unavailable, since a hook can't stand behind a
  // condition. Its title replaces only the ready title, so an error or an active session that
  // arrives after setup is still named.
  const { isActivated, scale } = useActivation(isSetUp, flow);
  const isAvailable = nativeStatus.platformAvailable;
  // An error wins over availability. The ring and the mark append two hex digits of opacity to
  // this colour, 0F for about 6% and 1F for about 12%, so the theme colours used here must be
  // written as six-digit hex.
  const tint = hasError ? colors.error : isAvailable ? colors.primary : colors.onSurfaceVariant;
  // The way back is offered only while sessions would be protected and nothing needs attention
  // first. It disappears once protection is running.
  const leadsBack =
    settings.enabledForFocusSessions && !isProtecting && !hasError && !protection.hasPersistenceError;

  return (
    <GlassSurface style={styles.card}>
      <View style={styles.head}>
        <Animated.View style={[styles.ring, { backgroundColor: `${tint}0F`, transform: [{ scale }] }]}>
          <View style={[styles.mark, { backgroundColor: `${tint}1F` }]}>
            <Icon
              color={tint}
              size={36}
              source={isProtecting || isSetUp ? "shield-check-outline" : "shield-outline"}
            />
          </View>
        </Animated.View>
        <AppText accessibilityRole="header" style={styles.centred} variant="titleLarge">
          {isActivated && status.title === texts.status.ready ? texts.setup.activatedTitle : status.title}
        </AppText>
        <AppText style={[styles.centred, { color: colors.onSurfaceVariant }]} variant="bodyMedium">
          {status.description}
        </AppText>
      </View>
      {isAvailable ? <Divider /> : null}
      {isAvailable && !isSetUp ? <SetupSteps flow={flow} status={status} /> : null}
      {isSetUp ? (
        <SettingRow
          checked={settings.enabledForFocusSessions}
          icon="timer-play-outline"
          onChange={protection.setEnabledForFocusSessions}
          title={texts.enabledForSessions.label}
        />
      ) : null}
      {isSetUp && leadsBack ? <WayBack onStartFocus={onStartFocus} /> : null}
    </GlassSurface>
  );
}

function WayBack({ onStartFocus }: Pick<Props, "onStartFocus">) {
  // The callback runs before the tab changes, so the caller's work is started by the time the
  // timer shows. Later calls this without a callback and merely returns, as does the main button
  // when no onStartFocus was given.
  function leave(first?: () => void) {
    selectionFeedback();
    first?.();
    returnToTab("/");
  }
  return (
    <View style={styles.wayBack}>
      <ActionButton mode="contained" onPress={() => leave(onStartFocus)}>
        {onStartFocus ? texts.setup.startFocus : texts.setup.returnToTimer}
      </ActionButton>
      {onStartFocus ? <ActionButton onPress={() => leave()}>{texts.setup.later}</ActionButton> : null}
    </View>
  );
}

/**
 * A radius of half the size makes a circle: 88 gives 44. The const assertion keeps "center" a
 * literal type, which the style types demand.
 */
const round = (size: number) =>
  ({
    alignItems: "center",
    borderRadius: size / 2,
    height: size,
    justifyContent: "center",
    width: size,
  }) as const;

const styles = StyleSheet.create({
  card: { borderRadius: radius.card },
  head: { alignItems: "center", gap: space.xxs, padding: space.lg },
  ring: { ...round(88), marginBottom: space.xs },
  mark: round(68),
  centred: { textAlign: "center" },
  wayBack: { gap: space.xxs, paddingBottom: space.sm, paddingHorizontal: space.lg, paddingTop: space.xs },
});
