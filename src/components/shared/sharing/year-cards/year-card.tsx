import { type FunctionalComponent, h } from '@stencil/core';
import { formatNumber } from '../../../../global/translations/numbers';
import { translate } from '../../../../global/translations/translate';
import { CUSTOM_WORKOUT_IMAGE } from '../../../../global/workouts/images';
import { CardText } from '../share-card/card-text';
import { CARD_FONT } from '../share-card/share-card';

const BACKGROUND = 'linear-gradient(54.25deg, var(--color-kv-blue-steel), var(--color-kv-blue-steel-2) 79.07%)';

/** Where the figures of an upright card end, and how far to the left they may reach before they meet their icons. */
export const FIGURES = { x: 850, anchor: 'end', room: 500 } as const;

/** The root of a year's card with its layer. A screen reader reads its texts as they stand. */
export const YearCanvas: FunctionalComponent<{ height: number }> = ({ height }, children) => (
  <svg role="none" width="1080" height={height} viewBox={`0 0 1080 ${height}`} style={{ background: BACKGROUND }}>
    <svg role="none" width="1080" height={height} viewBox={`0 0 1080 ${height}`} font-family={CARD_FONT}>
      {children}
    </svg>
  </svg>
);

/** What the upright cards of a year have in common. */
export const YearCard: FunctionalComponent<{ year: number }> = ({ year }, children) => (
  <YearCanvas height={1920}>
    <image href="/assets/img/year-in-review/year-in-review-banner.svg" y="-500" width="100%" height="100%" />
    <CardText text={year} x={540} y={394} size={60} weight={800} />
    <CardText text={translate('YEAR_IN_REVIEW')} x={540} y={470} size={48} room={700} />
    {children}
    {renderHashtag(800, 1755)}
  </YearCanvas>
);

export const renderHashtag = (x: number, y: number) => [
  <CardText text="#kavora" x={x} y={y} size={36} weight={700} anchor="start" />,
  <rect x={x} y={y + 25} width="145" height="5" fill="var(--color-kv-orange)" />,
];

export const renderIcon = (icon: string, y: number) => (
  <image href={`/assets/icons/${icon}.svg`} x="185" y={y} width="150" height="150" />
);

const ROW_TOPS = [850, 1150, 1450];

/** One of the three rows of an upright card: an icon, a figure and the lines under it. */
export function renderFigureRow(row: 0 | 1 | 2, icon: string, value: string | undefined, ...labels: string[]) {
  const top = ROW_TOPS[row];
  return [
    renderIcon(icon, top),
    <CardText {...FIGURES} text={value} y={top + 50} size={96} weight={900} spacing={-3} />,
    labels.map((label, line) => <CardText {...FIGURES} text={label} y={top + 140 + 50 * line} size={48} />),
  ];
}

/** Rounded, with the digits grouped as on the device. */
export const wholeNumber = (value?: number): string => formatNumber(Math.round(value ?? 0));

function showStandIn({ target }: Event) {
  const picture = target as SVGImageElement;
  if (picture.href.baseVal !== CUSTOM_WORKOUT_IMAGE) picture.setAttribute('href', CUSTOM_WORKOUT_IMAGE);
}

/** A workout's picture in a white frame, whose upper left corner is given. */
export const renderFramedPicture = (picture: string | undefined, x: number, y: number) => [
  <rect x={x} y={y} width="300" height="300" fill="var(--color-kv-white)" />,
  <image
    href={picture || CUSTOM_WORKOUT_IMAGE}
    x={x + 10}
    y={y + 10}
    width="280"
    height="280"
    preserveAspectRatio="xMidYMid slice"
    onError={showStandIn}
  />,
];
