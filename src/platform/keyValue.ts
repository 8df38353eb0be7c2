/*
 * Puts AsyncStorage behind the read-ahead layer: reads may be answered from memory, while changes
 * first drop what is remembered.
 */
import AsyncStorage from "@react-native-async-storage/async-storage";
import { withReadAhead } from "./keyValueStore";

export type { KeyValueStore } from "./keyValueStore";

export const { keyValueStore, readAhead } = withReadAhead({
  getItem: (key) => AsyncStorage.getItem(key),
  setItem: (key, value) => AsyncStorage.setItem(key, value),
  removeItem: (key) => AsyncStorage.removeItem(key),
  // AsyncStorage answers in key and value pairs, which `Map` takes as they come.
  multiGet: async (keys) => new Map(await AsyncStorage.multiGet([...keys])),
  multiSet: (entries) => AsyncStorage.multiSet(entries.map(([key, value]) => [key, value])),
  multiRemove: (keys) => AsyncStorage.multiRemove([...keys]),
  allKeys: async () => [...(await AsyncStorage.getAllKeys())],
});
