import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import ArrowLeftRight from 'lucide-react-native/icons/arrow-left-right';
import Ban from 'lucide-react-native/icons/ban';
import Banknote from 'lucide-react-native/icons/banknote';
import Bell from 'lucide-react-native/icons/bell';
import Building2 from 'lucide-react-native/icons/building-2';
import CalendarCheck from 'lucide-react-native/icons/calendar-check';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Camera from 'lucide-react-native/icons/camera';
import Car from 'lucide-react-native/icons/car';
import Check from 'lucide-react-native/icons/check';
import CheckCheck from 'lucide-react-native/icons/check-check';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import Circle from 'lucide-react-native/icons/circle';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import CircleDot from 'lucide-react-native/icons/circle-dot';
import CircleQuestionMark from 'lucide-react-native/icons/circle-question-mark';
import CircleX from 'lucide-react-native/icons/circle-x';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import Clock from 'lucide-react-native/icons/clock';
import CloudUpload from 'lucide-react-native/icons/cloud-upload';
import Copy from 'lucide-react-native/icons/copy';
import CreditCard from 'lucide-react-native/icons/credit-card';
import Download from 'lucide-react-native/icons/download';
import Dumbbell from 'lucide-react-native/icons/dumbbell';
import Eraser from 'lucide-react-native/icons/eraser';
import ExternalLink from 'lucide-react-native/icons/external-link';
import Eye from 'lucide-react-native/icons/eye';
import EyeOff from 'lucide-react-native/icons/eye-off';
import FileText from 'lucide-react-native/icons/file-text';
import Flag from 'lucide-react-native/icons/flag';
import Footprints from 'lucide-react-native/icons/footprints';
import Gift from 'lucide-react-native/icons/gift';
import Hammer from 'lucide-react-native/icons/hammer';
import HardHat from 'lucide-react-native/icons/hard-hat';
import HeartPulse from 'lucide-react-native/icons/heart-pulse';
import House from 'lucide-react-native/icons/house';
import HouseWifi from 'lucide-react-native/icons/house-wifi';
import IdCard from 'lucide-react-native/icons/id-card';
import Image from 'lucide-react-native/icons/image';
import Images from 'lucide-react-native/icons/images';
import Inbox from 'lucide-react-native/icons/inbox';
import Info from 'lucide-react-native/icons/info';
import KeyRound from 'lucide-react-native/icons/key-round';
import Layers from 'lucide-react-native/icons/layers';
import Link from 'lucide-react-native/icons/link';
import ListFilter from 'lucide-react-native/icons/list-filter';
import LogOut from 'lucide-react-native/icons/log-out';
import Mail from 'lucide-react-native/icons/mail';
import MapPin from 'lucide-react-native/icons/map-pin';
import MapPinPlus from 'lucide-react-native/icons/map-pin-plus';
import Maximize2 from 'lucide-react-native/icons/maximize-2';
import Megaphone from 'lucide-react-native/icons/megaphone';
import Menu from 'lucide-react-native/icons/menu';
import MessageCircle from 'lucide-react-native/icons/message-circle';
import MessageSquareText from 'lucide-react-native/icons/message-square-text';
import Minus from 'lucide-react-native/icons/minus';
import Newspaper from 'lucide-react-native/icons/newspaper';
import Pencil from 'lucide-react-native/icons/pencil';
import Phone from 'lucide-react-native/icons/phone';
import PhoneCall from 'lucide-react-native/icons/phone-call';
import PhoneOff from 'lucide-react-native/icons/phone-off';
import Plus from 'lucide-react-native/icons/plus';
import Pointer from 'lucide-react-native/icons/pointer';
import QrCode from 'lucide-react-native/icons/qr-code';
import Receipt from 'lucide-react-native/icons/receipt';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import RotateCcw from 'lucide-react-native/icons/rotate-ccw';
import Save from 'lucide-react-native/icons/save';
import Search from 'lucide-react-native/icons/search';
import Send from 'lucide-react-native/icons/send';
import Share2 from 'lucide-react-native/icons/share-2';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import Signature from 'lucide-react-native/icons/signature';
import Siren from 'lucide-react-native/icons/siren';
import Sparkles from 'lucide-react-native/icons/sparkles';
import SquarePen from 'lucide-react-native/icons/square-pen';
import Star from 'lucide-react-native/icons/star';
import Stethoscope from 'lucide-react-native/icons/stethoscope';
import Store from 'lucide-react-native/icons/store';
import Ticket from 'lucide-react-native/icons/ticket';
import Trash2 from 'lucide-react-native/icons/trash-2';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import Undo2 from 'lucide-react-native/icons/undo-2';
import User from 'lucide-react-native/icons/user';
import UserCheck from 'lucide-react-native/icons/user-check';
import UserX from 'lucide-react-native/icons/user-x';
import Users from 'lucide-react-native/icons/users';
import WifiOff from 'lucide-react-native/icons/wifi-off';
import Wrench from 'lucide-react-native/icons/wrench';
import X from 'lucide-react-native/icons/x';

/** The icons of the app by what they mean, all from one open set. */
export const icons = {
  back: ArrowLeft,
  close: X,
  right: ChevronRight,
  down: ChevronDown,
  up: ChevronUp,
  left: ChevronLeft,
  menu: Menu,
  help: CircleQuestionMark,
  edit: Pencil,
  delete: Trash2,
  enlarge: Maximize2,
  camera: Camera,
  picture: Image,
  pictures: Images,
  add: Plus,
  minus: Minus,
  search: Search,
  filter: ListFilter,
  calendar: CalendarDays,
  booked: CalendarCheck,
  phone: Phone,
  hangUp: PhoneOff,
  mail: Mail,
  download: Download,
  share: Share2,
  info: Info,
  warning: TriangleAlert,
  success: CircleCheck,
  failure: CircleX,
  empty: Inbox,
  refresh: RefreshCw,
  qr: QrCode,
  building: Building2,
  home: House,
  user: User,
  users: Users,
  logout: LogOut,
  pin: MapPin,
  tap: Pointer,
  offline: WifiOff,
  bell: Bell,
  inbox: Inbox,
  addIssue: MapPinPlus,
  visitor: UserCheck,
  show: Eye,
  hide: EyeOff,
  upload: CloudUpload,
  clock: Clock,
  star: Star,
  key: KeyRound,
  list: ClipboardList,
  bill: Receipt,
  facility: Dumbbell,
  announcement: Megaphone,
  document: FileText,
  intercom: PhoneCall,
  alarm: Siren,
  medicalCall: HeartPulse,
  medical: Stethoscope,
  smartHome: HouseWifi,
  progress: HardHat,
  link: Link,
  reward: Gift,
  store: Store,
  shopping: ShoppingBag,
  services: Wrench,
  ticket: Ticket,
  card: CreditCard,
  cash: Banknote,
  undo: Undo2,
  clear: Eraser,
  save: Save,
  news: Newspaper,
  whatsNew: Sparkles,
  flag: Flag,
  car: Car,
  walk: Footprints,
  repair: Hammer,
  ban: Ban,
  check: Check,
  redo: RotateCcw,
  layers: Layers,
  send: Send,
  copy: Copy,
  external: ExternalLink,
  circle: Circle,
  selected: CircleDot,
  form: SquarePen,
  identity: IdCard,
  sms: MessageSquareText,
  message: MessageCircle,
  notMe: UserX,
  reassign: ArrowLeftRight,
  closed: CheckCheck,
  signature: Signature,
};
