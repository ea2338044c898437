/*
 * Draws the top bar of the home page, with the menu on the left, the logo or a title in the
 * middle, and favourites and search on the right.
 */
import { h } from '@stencil/core';
import { goTo } from '../../../global/routing/go-to';
import { translate } from '../../../global/translations/translate';
import { renderIconButton } from '../../shared/page-frames/back-header/back-header';
import { renderMenuButton } from '../../shared/page-frames/menu-header/menu-header';

/**
 * Holds no state: the caller passes both flags and renders again when one changes. Without a
 * sign-in the heart is missing but its span stays, and search is there either way. The player
 * exists only while isMusicPlaying is true, as a second row below the toolbar.
 */
export const renderHomeHeader = (isAuthenticated: boolean, isMusicPlaying: boolean) => (
  <ion-header>
    <ion-toolbar>
      <ion-buttons slot="start">{renderMenuButton()}</ion-buttons>
      <ion-title>
        <kv-logo class="hide-when-lg" color="var(--kv-text)" />
        <span class="show-when-lg">{translate('WORKOUTS', 2)}</span>
      </ion-title>
      <ion-buttons slot="end">
        {/* The first comes a moment later, and must not take the other's place. */}
        <span key="favorites">
          {isAuthenticated && renderIconButton('heart-outline', translate('MY_FAVORITES'), () => goTo('/favorites'))}
        </span>
        <span key="search">
          {renderIconButton('search-outline', translate('SEARCH_WORKOUTS'), () => goTo('/workout-library'))}
        </span>
      </ion-buttons>
    </ion-toolbar>
    {isMusicPlaying && <kv-music-player />}
  </ion-header>
);
