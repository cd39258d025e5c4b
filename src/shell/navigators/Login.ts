import { stackOf } from './stackOf';
import { stacks } from './tree';

/** The way in, for whoever isn't signed in. */
export const Login = stackOf(stacks.Login);
