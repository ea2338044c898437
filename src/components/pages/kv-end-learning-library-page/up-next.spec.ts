/*
 * Checks where upNext leads after a lesson in the middle, the last one and one the collection
 * lacks.
 */
import { expect, it } from 'vitest';
import { NUTRITION_ROUTE, upNext } from './up-next';

/**
 * The hole is dropped, so soups directly follows knives.
 */
const kitchen = {
  slug: 'kitchen',
  collection: [{ slug: 'knives', name: 'Knives' }, undefined, { slug: 'soups', name: 'Soups' }],
};

it.each([
  ['knives', '/collections/kitchen/soups'],
  ['soups', NUTRITION_ROUTE],
  ['elsewhere', NUTRITION_ROUTE],
])('leads on from %s to %s', (watched, href) => expect(upNext(kitchen, watched).href).toBe(href));
