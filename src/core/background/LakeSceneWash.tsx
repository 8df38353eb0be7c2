import { LinearGradient } from "expo-linear-gradient";
import { useId } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import Svg, { Defs, Ellipse, RadialGradient, Stop } from "react-native-svg";

const washes = {
  dark: {
    tint: "rgba(6,18,20,0.26)",
    gradient: ["rgba(5,13,14,0.54)", "rgba(8,18,19,0.46)", "rgba(10,20,18,0.70)"],
  },
  light: {
    tint: "rgba(235,245,241,0.12)",
    gradient: ["rgba(250,253,251,0.48)", "rgba(238,247,243,0.18)", "rgba(246,241,231,0.30)"],
  },
  clearLight: {
    tint: "rgba(235,245,241,0.03)",
    gradient: ["rgba(250,253,251,0.18)", "rgba(238,247,243,0.04)", "rgba(246,241,231,0.10)"],
  },
} as const;

/** The colours that lie over the lake's picture so that text on it can be read. */
export function LakeSceneWash({ clearScene = false }: { clearScene?: boolean }) {
  const { dark } = useTheme();
  const wash = washes[dark ? "dark" : clearScene ? "clearLight" : "light"];
  return (
    <>
      <View style={[styles.layer, { backgroundColor: wash.tint }]} />
      <LinearGradient colors={wash.gradient} locations={[0, 0.56, 1]} style={styles.layer} />
      {dark ? <MoonlightOverlay /> : null}
    </>
  );
}

function MoonlightOverlay() {
  const id = useId();
  return (
    <View style={styles.layer}>
      <Svg height="100%" preserveAspectRatio="xMidYMid slice" viewBox="0 0 720 1280" width="100%">
        <Defs>
          <RadialGradient cx="50%" cy="50%" id={`${id}-horizon`} r="50%">
            <Stop offset={0} stopColor="#C8DDEB" stopOpacity={0.1} />
            <Stop offset={0.45} stopColor="#A8CADF" stopOpacity={0.045} />
            <Stop offset={1} stopColor="#A8CADF" stopOpacity={0} />
          </RadialGradient>
          <RadialGradient cx="50%" cy="50%" id={`${id}-reflection`} r="50%">
            <Stop offset={0} stopColor="#D2E3ED" stopOpacity={0.12} />
            <Stop offset={0.4} stopColor="#B8D4E3" stopOpacity={0.055} />
            <Stop offset={1} stopColor="#B8D4E3" stopOpacity={0} />
          </RadialGradient>
        </Defs>
        <Ellipse cx={430} cy={650} fill={`url(#${id}-horizon)`} rx={350} ry={170} />
        <Ellipse cx={430} cy={865} fill={`url(#${id}-reflection)`} rx={145} ry={245} />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({ layer: { inset: 0, pointerEvents: "none", position: "absolute" } });
