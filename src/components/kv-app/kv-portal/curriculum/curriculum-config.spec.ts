/*
 * Runs both readers on the same raw configuration text and checks which address comes out, with
 * the remote configuration replaced by one shared value.
 */
import { expect, it, vi } from 'vitest';
import { deployment } from '../../../../global/deployment/deployment';
import { readCurriculumNotice, readCurriculumUrl } from './curriculum-config';

/**
 * `vi.mock` is moved above the imports, so its factory can only use a variable that `vi.hoisted`
 * creates just as early.
 */
const config = vi.hoisted(() => ({ value: '' }));
vi.mock('../../../../global/cloud/remote-config', () => ({ getRemoteConfigValue: async () => config.value }));
vi.spyOn(console, 'error').mockImplementation(() => {});

it.each([
  ['{"url":"https://a.example","learnMoreUrl":"https://a.example"}', 'https://a.example'],
  ['{"url":"javascript:alert(1)","learnMoreUrl":"javascript:alert(1)"}', undefined],
  ['{"url":7,"learnMoreUrl":7}', undefined],
  ['{"url":', undefined],
  ['null', undefined],
  ['', undefined],
])('the configuration %j leads to %s', async (value, address) => {
  // Both readers get this text, whatever key they ask for.
  config.value = value;
  expect(await readCurriculumUrl()).toBe(address ?? deployment.productPages.curriculumError);
  expect((await readCurriculumNotice()).learnMoreUrl).toBe(address);
});
