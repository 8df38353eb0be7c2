/*
 * Shows the parts that frame a screen: headers in several shapes, atmosphere buttons, text
 * variants and the calm waiting states. Two buttons set the moving parts going. One reveals
 * content that was waiting, and the other plays the launch screen through its whole course in a
 * portal above the page.
 */
import { useState } from "react";
import { View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { CapsuleButton } from "@/core/kit/CapsuleButton";
import { ScreenHeader } from "@/core/kit/ScreenHeader";
import { AppText } from "@/core/look/AppText";
import { appStrings } from "@/core/texts/appStrings";
import { AppLaunchScreen } from "@/core/waiting/AppLaunchScreen";
import { CalmLoadingState } from "@/core/waiting/CalmLoadingState";
import { CalmReveal } from "@/core/waiting/CalmReveal";
import { CalmWait } from "@/core/waiting/CalmWait";
import { FocusAtmosphereButton } from "@/home/atmospheres/FocusAtmosphereButton";
import { FocusAtmosphereProvider } from "@/home/atmospheres/FocusAtmosphereProvider";

/**
 * Doubles as the list of React keys below, so a variant may appear only once. The literal types
 * let each entry be passed as a variant without a cast.
 */
const variants = [
  "headlineSmall",
  "titleLarge",
  "titleMedium",
  "bodyLarge",
  "bodyMedium",
  "bodySmall",
  "labelLarge",
] as const;

export function Shell() {
  const { colors } = useTheme();
  // Goes from false to true only, so seeing the reveal again takes a new mount of the page.
  const [isReady, setReady] = useState(false);
  // Runs in a circle. The button sets "waiting", the launch screen reports that it is presented,
  // and 3000 ms later "ready" lets it finish. Once it reports that it is hidden, "off" removes it
  // from the tree, so the next press mounts it afresh. Without that last step a finished launch
  // screen would stay mounted in the portal.
  const [launch, setLaunch] = useState<"off" | "waiting" | "ready">("off");
  return (
    <>
      <ScreenHeader title="الإعدادات" backLabel="رجوع" />
      <ScreenHeader
        title="بطاقات مادة الأحياء للفصل الدراسي الثاني"
        longTitle
        backLabel="رجوع"
        subtitle="42 بطاقة، 12 منها للمراجعة اليوم"
        trailing={<IconButton icon="dots-vertical" accessibilityLabel="المزيد" />}
      />
      <ScreenHeader
        title="غرفة تركيز صديقاتي في كلية الطب والصيدلة"
        oneLine
        size="inline"
        backIcon="close"
        backLabel="إغلاق"
      />
      <FocusAtmosphereProvider>
        <View style={{ flexDirection: "row-reverse", gap: 12 }}>
          <FocusAtmosphereButton />
          <FocusAtmosphereButton label={appStrings.focusAtmospheres.tileTitle} />
        </View>
      </FocusAtmosphereProvider>
      <View>
        {variants.map((variant) => (
          <AppText key={variant} variant={variant}>
            التركيز يبدأ بخطوة صغيرة (25 دقيقة)
          </AppText>
        ))}
      </View>
      <CalmLoadingState
        label="لحظة"
        message="نحضّر خطتك"
        textColor={colors.onSurface}
        color={colors.primary}
      />
      <View style={{ height: 130 }}>
        <CalmWait />
      </View>
      <View style={{ height: 130 }}>
        <CalmReveal ready={isReady}>
          <AppText variant="titleMedium">ظهر المحتوى بهدوء.</AppText>
        </CalmReveal>
      </View>
      <CapsuleButton onPress={() => setReady(true)}>
        <AppText>أظهر المحتوى</AppText>
      </CapsuleButton>
      <CapsuleButton onPress={() => setLaunch("waiting")}>
        <AppText>شاشة البدء</AppText>
      </CapsuleButton>
      {launch === "off" ? null : (
        <AppPortal>
          <AppLaunchScreen
            canShowLoadingCopy
            isActive
            isReady={launch === "ready"}
            onPresented={() => setTimeout(() => setLaunch("ready"), 3000)}
            onHidden={() => setLaunch("off")}
          />
        </AppPortal>
      )}
    </>
  );
}
