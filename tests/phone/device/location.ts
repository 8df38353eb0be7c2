const ISTANBUL = { latitude: 41.0082, longitude: 28.9784 };

export const surroundings = {
  /** What the user will answer the system's question. */
  answer: "granted" as "granted" | "denied",
};

/** Far from the zone that the phone's clock keeps. */
export const locationModule = {
  async requestForegroundPermissionsAsync() {
    const status = surroundings.answer;
    return { status, granted: status === "granted", canAskAgain: true, expires: "never" };
  },
  async getCurrentPositionAsync() {
    if (surroundings.answer !== "granted") throw new Error("Not authorized to use location services");
    return { coords: { ...ISTANBUL, accuracy: 100 }, timestamp: Date.now() };
  },
  reverseGeocodeAsync: async () => [
    { city: null, subregion: "الفاتح", region: "إسطنبول", isoCountryCode: "TR" },
  ],
  addListener: () => ({ remove() {} }),
};
