import { h } from '@stencil/core';
import type { WorkoutLog } from '../../../../global/workout-logs/workout-log';

/** A row for each log. With `onTap` they are buttons, which mostly open `showWorkoutLogActions`. */
export const renderLogRows = <Log extends WorkoutLog>(logs: Log[], onTap?: (log: Log) => unknown) =>
  logs.map((log, index) => (
    <kv-workout-log-item
      key={log.id ?? index}
      log={log}
      lastItem={index === logs.length - 1}
      tappable={!!onTap}
      onClick={() => onTap?.(log)}
    />
  ));
