import { Browser } from '@capacitor/browser';
import { Capacitor } from '@capacitor/core';
import { Device } from '@capacitor/device';
import type { ContentEnvironment } from '../../packages/kv-api';
import { deployment, isEmulatorPage } from '../deployment/deployment';
import { isSupportedLanguage, type Language } from '../translations/languages';

const APP_BUILD = '1';

export const appVersion = '11.3.12';
/** What the menu, the logs and the analytics show. */
export const appVersionWithBuild = `${appVersion} (${APP_BUILD})`;

/** "web", "ios" or "android". */
export const platform = Capacitor.getPlatform();

/** The part of the stored state that says where and in which language the member wants to be. */
export interface AccountState {
  user?: { account?: { env?: ContentEnvironment | null; locale?: string | null } | null } | null;
}

/** The content environment of the member's account. */
export function accountEnvironment(state?: AccountState | null): ContentEnvironment {
  return state?.user?.account?.env || 'prod';
}

const pageOrigin = () => (typeof location === 'undefined' ? '' : `${location.protocol}//${location.host}`);

export function isBetaAppUrl(): boolean {
  return pageOrigin() === deployment.betaAppUrl;
}

export function isProductionAppUrl(): boolean {
  return pageOrigin() === deployment.productionAppUrl;
}

/** A development server on this machine. */
export function isLocalhost(): boolean {
  return pageOrigin().includes('//localhost:');
}

/** Scheme and host under which partners and links reach the application. */
export function getRootUrl(): string {
  return platform === 'web' ? pageOrigin() : deployment.productionAppUrl;
}

/** Members' real accounts: partners are asked at their production hosts. */
export function isProductionEnvironment(): boolean {
  return platform !== 'web' || isProductionAppUrl() || isBetaAppUrl();
}

/**
 * The content environment that a page serves to an account: the beta web application lifts production accounts, and
 * the local cloud has its own.
 */
export function contentEnvironmentFor(account: ContentEnvironment = 'prod'): ContentEnvironment {
  if (platform === 'web' && isEmulatorPage()) return 'alpha';
  return platform === 'web' && account === 'prod' && isBetaAppUrl() ? 'beta' : account;
}

/** The account's language, else the device's; English where the application doesn't speak it. */
export async function resolveUserLanguage(state?: AccountState | null): Promise<Language> {
  const code = state?.user?.account?.locale || (await getDeviceLanguage());
  return isSupportedLanguage(code) ? code : 'en';
}

/** The device's language as the application names it; any other code where it has none. */
export async function getDeviceLanguage(): Promise<string> {
  try {
    const { value } = await Device.getLanguageTag();
    const [language, region] = value.toLowerCase().split(/[-_]/);
    return language === 'es' && region && region !== 'es' ? 'esla' : language;
  } catch (error) {
    console.debug('device language unknown', error);
    return 'en';
  }
}

/** Tells browsers and screen readers which language the page speaks, or what stands in an element. */
export function setHtmlLang(language: string, element = document.documentElement) {
  element.lang = language === 'esla' ? 'es-419' : language;
}

export async function openInAppBrowser(url: string): Promise<void> {
  if (Capacitor.isNativePlatform()) return Browser.open({ url });
  // The plugin would hand our window to the other site, which could lead it elsewhere.
  window.open(url, '_blank', 'noopener');
}
