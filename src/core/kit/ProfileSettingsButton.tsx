import { StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { headerIconButtonColors } from "@/core/look/colorSets";
import { appStrings } from "@/core/texts/appStrings";

/** The round button in the home screen's header that opens the customisation. */
export function ProfileSettingsButton({ onPress }: { onPress: () => void }) {
  const { colors, dark } = useTheme();
  const { surface, border } = headerIconButtonColors[dark ? "dark" : "light"];
  return (
    <View style={[styles.disc, { backgroundColor: surface, borderColor: border }]}>
      <IconButton
        icon="tune-variant"
        size={25}
        iconColor={colors.primary}
        accessibilityLabel={appStrings.preferences.openCustomization}
        onPress={onPress}
        style={styles.button}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  disc: { borderRadius: 28, borderWidth: 1, height: 52, overflow: "hidden", width: 52 },
  button: { backgroundColor: "transparent", height: 50, margin: 0, width: 50 },
});
