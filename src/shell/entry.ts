import { registerRootComponent } from 'expo';
import { watchFaults } from '@/core/reportFault';
import { beforeIssuesShow } from '@/core/unit/data';
import { settleListed } from '@/outbox/sendIssue';
import { onLink } from '@/platform/links';
import { AppRoot } from './AppRoot';
import { noteCalls } from '@/intercom/incomingCalls';
import { loadScreens } from './navigators/screens';
import { noteMessages } from './pushMessages';

/** The first code that runs, also when the system starts the app without a screen to hand it a message. */

void loadScreens();
onLink((link) => console.log('Received deep link:', link));
watchFaults();
beforeIssuesShow((issues, unit) => settleListed(issues, unit));
noteCalls();
noteMessages();
registerRootComponent(AppRoot);
