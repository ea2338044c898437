/*
 * Lays out typefaces, heading levels, theme colours and issue labels as four numbered sections.
 * The colours come from two tables that are turned into groups of cards on each render, so a new
 * colour or label is added in the table and needs no change here. Palette colours are looked up in
 * the theme by the browser, whereas label colours are written out in full.
 */
import { Component, h } from '@stencil/core';
import { renderMenuHeader } from '../../../shared/page-frames/menu-header/menu-header';
import { COLOR_TOKENS, ISSUE_LABELS, readableOn } from './style-guide-colors';

const renderSection = (title: string, content: unknown) => (
  <section>
    <h2>
      <strong>{title}</strong>
    </h2>
    {content}
  </section>
);

/**
 * Returns two siblings without a wrapper, so the heading and its cards lie directly in the
 * section.
 */
const renderGroup = (name: string, cards: unknown) => [<h3 class="group">{name}</h3>, <div class="cards">{cards}</div>];

const renderTypeFace = (name: string, role: string, look: string) => (
  <div class={`card ${look}`}>
    <h3>{name}</h3>
    <ion-label>{role}</ion-label>
  </div>
);

/**
 * The browser resolves the token, so the swatch follows the theme. A name that the theme doesn't
 * define leaves the swatch transparent, with only its caption.
 */
const renderSwatch = (token: string) => (
  <div class="card">
    <div class="swatch" style={{ background: `var(${token})` }} />
    <small>{token}</small>
  </div>
);

/**
 * The background must be a full "#rrggbb", because readableOn cuts the digits out of the string
 * and can't resolve a CSS variable. On "#fbca04" the words turn black, on "#006b75" white.
 */
const renderLabel = (name: string, background: string) => (
  <div class="chip" style={{ background, color: readableOn(background) }}>
    {name}
  </div>
);

/** The typefaces, text levels and colours of the product on one page. */
@Component({ tag: 'kv-style-guide', styleUrl: 'kv-style-guide.css' })
export class KvStyleGuide {
  render() {
    // The table holds the names without their prefix: "blue-steel" becomes "--color-kv-blue-steel"
    // here.
    const palette = Object.entries(COLOR_TOKENS).map(([group, names]) =>
      renderGroup(
        group,
        names.map((name) => renderSwatch(`--color-kv-${name}`)),
      ),
    );
    const labels = Object.entries(ISSUE_LABELS).map(([group, colors]) =>
      renderGroup(
        group,
        Object.entries(colors).map(([name, color]) => renderLabel(`${group}: ${name}`, color)),
      ),
    );
    return [
      renderMenuHeader('Kavora Style Guide'),
      <ion-content>
        <article tabindex={0}>
          {renderSection(
            '01. Type Face',
            <div class="cards">
              {renderTypeFace('Avenir Next', 'Primary', 'ios-look')}
              {renderTypeFace('Muli', 'Android/Web', 'material-look')}
            </div>,
          )}
          <hr />
          {renderSection('02. Hierarchy', [
            ['h1', 'h2', 'h3', 'h4', 'h5', 'h6'].map((Level) => <Level>{Level.toUpperCase()} header</Level>),
            <p>p paragraph text</p>,
            <ion-label>label text</ion-label>,
            <br />,
            <small>small text</small>,
          ])}
          <hr />
          {renderSection('03. Color Palette', palette)}
          <hr />
          {renderSection('04. Github Labels', labels)}
        </article>
      </ion-content>,
    ];
  }
}
