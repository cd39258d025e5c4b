import type { Id } from '@/core/records';
import type { HomeScreen } from './HomeScreen';

/** Makes a unit of the project list the chosen one: the rows of the property picker call this. */
export function clickUnitSelected(_screen: HomeScreen, _unitId: Id, _projectId: Id): void {}
