import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import ts from 'typescript';
import { expect, it } from 'vitest';
import { SUPPORTED_LANGUAGES } from '../../src/global/translations/languages';
import { readContent } from './read-content';

const sourceFolder = fileURLToPath(new URL('../../src/', import.meta.url));
const { uiTexts, documents, translations } = readContent();
const languages: readonly string[] = SUPPORTED_LANGUAGES;

/** Upper-case literals that look like text keys and are something else. */
const NOT_TEXTS = new Set(
  `GET POST PUT PATCH DELETE HEAD OPTIONS TZ UTC NULL HEAVY MEDIUM LIGHT SUCCESS WARNING ERROR USD PNG FAST ORGANIZATION`.split(
    ' ',
  ),
);

/** Such as "MMM" or "PPPP". */
const DATE_PATTERN = /^([ELMP])\1+$/;

interface TextUse {
  key: string;
  place: string;
  /** The names that the call fills in; nothing where the values are not written out. */
  values?: string[];
}

/** Keys given to `translate`, and literals in the form of a key: tables of labels and menus hand those on. */
function textUses(): TextUse[] {
  const actionTypes = readFileSync(join(sourceFolder, 'reducers/action-types.ts'), 'utf8');
  const isKey = (text: string) =>
    /^[A-Z][A-Z0-9]+(_[A-Z0-9]+)*$/.test(text) &&
    !NOT_TEXTS.has(text) &&
    !DATE_PATTERN.test(text) &&
    !new RegExp(`\\b${text}\\b`).test(actionTypes);

  return readdirSync(sourceFolder, { recursive: true, encoding: 'utf8' })
    .filter((name) => /\.tsx?$/.test(name) && !/\.(spec|test|d)\.tsx?$|testing\//.test(name))
    .flatMap((name) => {
      const source = ts.createSourceFile(
        name,
        readFileSync(join(sourceFolder, name), 'utf8'),
        ts.ScriptTarget.Latest,
        true,
      );
      const uses: TextUse[] = [];
      const visit = (node: ts.Node): void => {
        if (ts.isStringLiteral(node)) {
          const place = `${name}:${source.getLineAndCharacterOfPosition(node.getStart()).line + 1}`;
          const call = ts.isCallExpression(node.parent) && node.parent.arguments[0] === node ? node.parent : undefined;
          const isTranslated = call?.expression.getText() === 'translate';
          if (isTranslated) uses.push({ key: node.text, place, values: valueNames(call?.arguments[1]) });
          else if (isKey(node.text) && !ts.isLiteralTypeNode(node.parent)) uses.push({ key: node.text, place });
        }
        ts.forEachChild(node, visit);
      };
      visit(source);
      return uses;
    });
}

function valueNames(values?: ts.Expression): string[] | undefined {
  if (!values) return [];
  if (!ts.isObjectLiteralExpression(values)) return undefined;
  return values.properties.flatMap((property) => property.name?.getText() ?? []);
}

const uses = textUses();

it('gives every text key of the source an English text', () => {
  const missing = uses.filter(({ key }) => !(key in uiTexts)).map(({ key, place }) => `${key} (${place})`);
  expect(missing).toEqual([]);
});

it('gives the headings inside collections a text', () => {
  const headings = documents.collections.flatMap(({ collectionItems }) =>
    (collectionItems as { subcollectionTranslationKey?: string }[]).map((item) => item.subcollectionTranslationKey),
  );
  expect(headings.filter((key) => key && !(key in uiTexts))).toEqual([]);
});

it('has both forms wherever a text names a count', () => {
  const broken = Object.entries(uiTexts).filter(
    ([, text]) => text.includes('%{smart_count}') && text.split('||||').length !== 2,
  );
  expect(broken).toEqual([]);
});

it('names only values that the callers fill in', () => {
  const unfilled = uses.flatMap(({ key, place, values }) =>
    [...(uiTexts[key] ?? '').matchAll(/%\{(\w+)\}/g)]
      .filter(([, name]) => values && !values.includes(name))
      .map(([, name]) => `${key} needs ${name} (${place})`),
  );
  expect(unfilled).toEqual([]);
});

it('translates only documents that exist, and fills in the same values', () => {
  const valuesOf = (text: unknown) => [...new Set(String(text ?? '').match(/%\{\w+\}/g))].sort().join();
  const wrong = translations.filter(({ dataType, id, language, fields }) => {
    const known = documents[dataType]?.some((document) => document.id === id) && languages.includes(language);
    return !known || valuesOf(fields.translation) !== valuesOf(uiTexts[id]);
  });
  expect(wrong).toEqual([]);
});
