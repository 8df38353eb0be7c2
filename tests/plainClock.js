// React asks for the time at every step, and the preset's clock would keep a note of each call.
performance.now = Date.now;
