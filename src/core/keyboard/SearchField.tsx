import { StyleSheet } from "react-native";
import { TextInput } from "react-native-paper";
import { radius } from "@/core/look/theme";
import { renderImeSafeInput } from "./ImeSafeInput";

interface Props {
  label: string;
  clearLabel: string;
  query: string;
  onChange: (query: string) => void;
}

export function SearchField({ label, clearLabel, query, onChange }: Props) {
  return (
    <TextInput
      accessibilityLabel={label}
      autoCapitalize="none"
      autoCorrect={false}
      contentStyle={styles.input}
      dense
      // The field is laid out from the left, where the Arabic line ends.
      left={
        query ? (
          <TextInput.Icon accessibilityLabel={clearLabel} icon="close" onPress={() => onChange("")} />
        ) : null
      }
      mode="outlined"
      onChangeText={onChange}
      outlineStyle={styles.outline}
      placeholder={label}
      render={renderImeSafeInput}
      value={query}
    />
  );
}

const styles = StyleSheet.create({
  input: { minHeight: 48, textAlign: "right", writingDirection: "rtl" },
  outline: { borderRadius: radius.row },
});
