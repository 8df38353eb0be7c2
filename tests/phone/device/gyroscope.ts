/**
 * Holds gyroscope listeners in a set that `addListener` fills and the returned `remove` empties;
 * no rates are sent from here.
 */
type Listener = (rates: { x: number; y: number; z: number }) => void;

/** The sensor runs only while somebody listens. */
export const gyroscope = { listeners: new Set<Listener>() };

export const gyroscopeModule = {
  isAvailableAsync: async () => true,
  setUpdateInterval: async () => undefined,
  addListener(_event: "gyroscopeDidUpdate", listener: Listener) {
    gyroscope.listeners.add(listener);
    return { remove: () => void gyroscope.listeners.delete(listener) };
  },
};
