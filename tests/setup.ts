afterEach(() => jest.useRealTimers());
