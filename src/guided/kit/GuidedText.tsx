import type { ComponentProps } from "react";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";

const TONES = { plain: "onSurface", muted: "onSurfaceVariant", primary: "primary", error: "error" } as const;

interface Props extends ComponentProps<typeof AppText> {
  tone?: keyof typeof TONES;
  weight?: "bold" | "extraBold";
  centred?: boolean;
}

export function GuidedText({
  tone = "plain",
  weight,
  centred,
  variant = "bodyMedium",
  style,
  ...rest
}: Props) {
  const { colors } = useTheme();
  return (
    <AppText
      role={tone === "error" ? "alert" : undefined}
      {...rest}
      style={[
        { color: colors[TONES[tone]] },
        weight && { fontFamily: fontFamilies[weight] },
        centred && { textAlign: "center" },
        style,
      ]}
      variant={variant}
    />
  );
}
