/** Wakes the page after a delay: a hidden page's own timers come up to a minute late. */
let timer;

onmessage = ({ data: delay }) => {
  clearTimeout(timer);
  if (delay !== null) timer = setTimeout(() => postMessage(null), delay);
};
