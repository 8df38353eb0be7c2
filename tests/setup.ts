// Tests speak of local days and hours; a zone whose clock changes at midnight finds more faults.
process.env.TZ ??= "Africa/Cairo";

afterEach(() => jest.useRealTimers());
