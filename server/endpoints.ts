import { account } from './account';
import { auth } from './auth';
import { billing } from './billing';
import { core } from './core';
import { defects } from './defects';
import { eforms } from './eforms';
import { facilities } from './facilities';
import type { Endpoints } from './frame';
import { handover } from './handover';
import { home } from './home';
import { intercom } from './intercom';
import { issueLists } from './issuelists';
import { links } from './links';
import { marketplace } from './marketplace';
import { medical } from './medical';
import { notices } from './notices';
import { registration } from './registration';
import { rewards } from './rewards';
import { visitors } from './visitors';

/** Every endpoint of the stand-in server; each subsystem has its own file. */
export const endpoints: Endpoints[] = [
  core,
  account,
  auth,
  home,
  billing,
  defects,
  eforms,
  facilities,
  handover,
  intercom,
  issueLists,
  links,
  marketplace,
  medical,
  notices,
  registration,
  rewards,
  visitors,
];
