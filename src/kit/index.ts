/**
 * The parts of the kit. What is turned and enlarged with the fingers is imported by its own file, as in
 * `@/kit/PicturePages`: it brings large packages, which the start does without.
 */
export { AppText } from './AppText';
export { availability, AvailabilityLegend, availabilityOf } from './dayAvailability';
export { BottomSheet } from './BottomSheet';
export { Button } from './Button';
export { ButtonRow } from './ButtonRow';
export { Card } from './Card';
export { ChoiceGrid } from './ChoiceGrid';
export { ChoiceRow } from './ChoiceRow';
export { CodeStep } from './CodeStep';
export { CollapsibleSection } from './CollapsibleSection';
export { Columns } from './Columns';
export { CoverPicture } from './CoverPicture';
export { DrawingPad, type Stroke } from './DrawingPad';
export { EmptyState } from './EmptyState';
export { Field } from './Field';
export { FieldFrame } from './FieldFrame';
export { tellWrong, type WrongField } from './wrongField';
export { FilterButton } from './FilterButton';
export { FilterSheet } from './FilterSheet';
export { emptyGuestField, GuestConsent, GuestFields, missingConsent, type GuestDetails } from './GuestFields';
export { Fact, Facts } from './Fact';
export { Header, HeaderTitle, type HeaderProps } from './Header';
export { Heading } from './Heading';
export { HtmlText, plainText } from './HtmlText';
export { Icon, isIconName, type IconName } from './Icon';
export { IconButton } from './IconButton';
export { breakable, LabelValue } from './LabelValue';
export { Layer, UnderLayers } from './Layer';
export { LiveRegion } from './LiveRegion';
export { ListHead } from './ListHead';
export { ListRow } from './ListRow';
export { LoadingOverlay } from './LoadingOverlay';
export { ModalCard } from './ModalCard';
export { MonthCalendar, type DayMark } from './MonthCalendar';
export { NewTag } from './NewTag';
export { NotLoaded } from './NotLoaded';
export { OfflineBanner } from './OfflineBanner';
export { Page } from './Page';
export { PageHead } from './PageHead';
export type { Point } from './PanZoom';
export { PdpaConsent } from './PdpaConsent';
export { PhoneField } from './PhoneField';
export { PhotoSlots } from './PhotoSlots';
export { Picture } from './Picture';
export { PictureCard } from './PictureCard';
export { PlaceBar, PlaceNames } from './PlaceBar';
export { PullToRefresh } from './PullToRefresh';
export { QrCard } from './QrCard';
export { ReaderStart } from './ReaderStart';
export { ReasonCard } from './ReasonCard';
export {
  AllDisplayed,
  CardsToCome,
  filterLoaded,
  listAfter,
  RecordList,
  tellsList,
  unlessEmpty,
  type Loaded,
} from './RecordList';
export { useOpening } from './intoView';
export { RedeemedBanner } from './RedeemedBanner';
export { Scrim } from './Scrim';
export { NothingFound, SearchedRows } from './SearchedRows';
export { SearchField } from './SearchField';
export { Select } from './Select';
export { SignaturePad, type Signature } from './SignaturePad';
export { SlideBars, Slides } from './Slides';
export { StatusBand } from './StatusBand';
export { StatusPill } from './StatusPill';
export { Steady } from './Steady';
export { StepLine } from './StepLine';
export { SwitchRow } from './SwitchRow';
export { Tabs } from './Tabs';
export { TermsPage } from './TermsPage';
export { Tick } from './Tick';
export { TickLine } from './TickLine';
export { Tiles } from './Tiles';
export { TouchArea, Touchable } from './Touchable';
export { UnitLine } from './UnitLine';
export * from './theme';
