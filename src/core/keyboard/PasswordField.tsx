import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius, space, touchTarget } from "@/core/look/theme";
import { ImeSafeInput } from "./ImeSafeInput";

interface Props {
  label: string;
  value: string;
  onChange: (value: string) => void;
  onSubmit?: () => void;
  disabled: boolean;
  /** The user is choosing it, and a password manager may offer one. */
  isNew?: boolean;
}

export function PasswordField({ label, value, onChange, onSubmit, disabled, isNew = false }: Props) {
  const { colors } = useTheme();
  return (
    <View style={styles.field}>
      <AppText aria-hidden style={{ color: colors.onSurfaceVariant }} variant="labelMedium">
        {label}
      </AppText>
      <ImeSafeInput
        aria-label={label}
        autoCapitalize="none"
        autoComplete={isNew ? "new-password" : "current-password"}
        autoCorrect={false}
        onChangeText={onChange}
        onSubmitEditing={onSubmit}
        readOnly={disabled}
        secureTextEntry
        style={[
          styles.input,
          { borderColor: colors.outline, color: colors.onSurface, outlineColor: colors.primary },
        ]}
        value={value}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: space.xxs },
  input: {
    borderRadius: radius.control,
    borderWidth: 1,
    fontFamily: fontFamilies.regular,
    fontSize: 16,
    minHeight: touchTarget,
    paddingHorizontal: space.sm,
    textAlign: "right",
  },
});
