/** Finds the text keys in the application's source: for the staff's index, and for the test that each has a text. */
import { readdir, readFile } from 'node:fs/promises';
import { join, sep } from 'node:path';
import { fileURLToPath } from 'node:url';
import ts from 'typescript';
import type { TranslationKeyIndex } from '../../src/global/ui-texts/translation-key-index';

export const sourceFolder = fileURLToPath(new URL('../../src/', import.meta.url));

const KEY_FORM = /^[A-Z][A-Z0-9]+(_[A-Z0-9]+)*$/;

interface TextUse {
  key: string;
  file: string;
  line: number;
  /** It stands in a call of `translate`. Otherwise it only has the form of a key, as in a table of labels. */
  isTranslated: boolean;
  /** The names that the call fills in; nothing where the values are not written out. */
  values?: string[];
}

/** The call that has the literal in the key's place, also as one side of a choice. */
function translateCallOf(node: ts.Node): ts.CallExpression | undefined {
  const { parent } = node;
  const isChosen = ts.isConditionalExpression(parent) && parent.condition !== node;
  if (isChosen || ts.isParenthesizedExpression(parent)) return translateCallOf(parent);
  const isKey = ts.isCallExpression(parent) && parent.arguments[0] === node;
  return isKey && parent.expression.getText() === 'translate' ? parent : undefined;
}

function valueNames(values?: ts.Expression): string[] | undefined {
  if (!values) return [];
  if (!ts.isObjectLiteralExpression(values)) return undefined;
  return values.properties.flatMap((property) => property.name?.getText() ?? []);
}

export function scanFile(file: string, code: string): TextUse[] {
  const source = ts.createSourceFile(file, code, ts.ScriptTarget.Latest, true);
  const uses: TextUse[] = [];
  const visit = (node: ts.Node): void => {
    if (ts.isStringLiteralLike(node) && !ts.isLiteralTypeNode(node.parent)) {
      const call = translateCallOf(node);
      if (call || KEY_FORM.test(node.text)) {
        const line = source.getLineAndCharacterOfPosition(node.getStart()).line + 1;
        const values = call && valueNames(call.arguments[1]);
        uses.push({ key: node.text, file, line, isTranslated: Boolean(call), values });
      }
    }
    ts.forEachChild(node, visit);
  };
  visit(source);
  return uses;
}

/** Every file but the tests and their fakes. One after the other, so that a server goes on answering meanwhile. */
export async function scanSource(): Promise<TextUse[]> {
  const files = (await readdir(sourceFolder, { recursive: true }))
    .map((file) => file.replaceAll(sep, '/'))
    .filter((file) => /\.tsx?$/.test(file) && !/\.(spec|test|d)\.tsx?$|testing\//.test(file));
  const uses: TextUse[] = [];
  for (const file of files) uses.push(...scanFile(file, await readFile(join(sourceFolder, file), 'utf8')));
  return uses;
}

export function toKeyIndex(uses: TextUse[], scannedAt = new Date()): TranslationKeyIndex {
  const filesByKey = new Map<string, Set<string>>();
  for (const { key, file, isTranslated } of uses) {
    if (isTranslated) filesByKey.set(key, (filesByKey.get(key) ?? new Set<string>()).add(file));
  }
  const items = [...filesByKey.keys()].sort().map((key) => ({ key, files: [...(filesByKey.get(key) ?? [])].sort() }));
  return { generatedAt: scannedAt.toISOString(), root: 'src', count: items.length, items };
}
