import { registerRootComponent } from 'expo';
import { onLink } from '@/platform/links';
import { AppRoot } from './AppRoot';
import { noteCalls } from './push/calls';
import { noteMessages } from './push/messages';

/** The first code that runs, also when the system starts the app without a screen to hand it a message. */

onLink((link) => console.log('Received deep link:', link));
noteCalls();
noteMessages();
registerRootComponent(AppRoot);
