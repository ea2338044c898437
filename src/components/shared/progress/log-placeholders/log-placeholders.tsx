import { h } from '@stencil/core';
import { integerRange } from '../../../../global/utils/lists';

const ROWS = 11;

/** Stands in a list of logs until they have arrived. */
export const renderLogPlaceholders = () =>
  integerRange(1, ROWS).map((row) => <kv-workout-log-item key={`placeholder-${row}`} lastItem={row === ROWS} />);
