import { useState } from 'react';

/** Whether something runs, and what starts it, once at a time. */
export function useRun(work: (() => unknown) | undefined): [running: boolean, run: () => void] {
  const [running, setRunning] = useState(false);
  const run = () => {
    if (running || !work) return;
    setRunning(true);
    void Promise.resolve(work()).finally(() => setRunning(false));
  };
  return [running, run];
}
