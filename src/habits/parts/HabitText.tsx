import type { ComponentProps } from "react";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";

interface Props extends ComponentProps<typeof AppText> {
  tone?: "plain" | "muted" | "primary" | "error";
  centred?: boolean;
}

export function HabitText({
  tone = "plain",
  centred = false,
  variant = "bodyMedium",
  style,
  ...rest
}: Props) {
  const { colors } = useTheme();
  const inks = {
    plain: colors.onSurface,
    muted: colors.onSurfaceVariant,
    primary: colors.primary,
    error: colors.error,
  };
  return (
    <AppText
      {...rest}
      variant={variant}
      style={[{ color: inks[tone] }, centred && { textAlign: "center" }, style]}
    />
  );
}

export function HabitHint({ children }: { children: string }) {
  return (
    <HabitText variant="bodySmall" tone="muted" style={{ lineHeight: 20 }}>
      {children}
    </HabitText>
  );
}

export function HabitFieldError({ children }: { children: string | undefined }) {
  if (!children) return null;
  return (
    <HabitText variant="bodySmall" tone="error" role="alert" aria-live="polite">
      {children}
    </HabitText>
  );
}
