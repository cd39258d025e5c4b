/** The phone's screen: it takes the drawings of React Native's renderer and sends the events of fingers and keys. */

export interface View {
  tag: number;
  kind: string;
  props: Record<string, unknown>;
  children: View[];
  /** The component that drew it, by which the renderer knows the view. */
  handle: Component;
  /** Reanimated tells native objects by it. */
  REANIMATED_MAGIC_KEY: true;
}

/** A component as React keeps it. */
export interface Component {
  memoizedProps?: Record<string, unknown>;
  stateNode?: unknown;
  return: Component | null;
}

/** A screen of the app: src/core/Screen.tsx. */
interface AppScreen {
  props: { route: { name: string }; navigation: { isFocused(): boolean } };
  open(route: string, params?: object): void;
}

/** The screen of the app in which a component lies; dialogs and the like lie in none. */
function screenAround(component: Component | null): AppScreen | undefined {
  for (; component; component = component.return) {
    const found = component.stateNode as Partial<AppScreen> | null | undefined;
    if (found?.open && found.props?.navigation) return found as AppScreen;
  }
  return undefined;
}

const isInFront = ({ handle }: View) => screenAround(handle)?.props.navigation.isFocused() ?? true;

type Send = (handle: Component, event: string, details: object) => void;

export const size = { width: 390, height: 844 };

/** The animation that shows the side menu isn't played: its component tells whether it is open. */
function liesInOpenMenu(component: Component | null): boolean {
  while (component && !component.memoizedProps?.renderDrawerContent) component = component.return;
  return component?.memoizedProps?.open === true;
}

const isShown = ({ props, handle }: View) => props.activityState !== 0 && (props.display !== 'none' || liesInOpenMenu(handle));
const isEnabled = ({ props }: View) => !(props.accessibilityState as { disabled?: boolean } | undefined)?.disabled;

/** As it reads: a blank is a blank, whether or not a line may break there. */
export const textOf = ({ props: { text }, children }: View): string =>
  (typeof text === 'string' ? text.replaceAll('\u00a0', ' ') : '') + children.map(textOf).join('');

export class Screen {
  private roots: View[] = [];
  private send: Send = () => undefined;
  /** The views that were told where they lie. */
  private told = new Set<number>();
  private edits = 0;
  /** Where the app has sent the phone's screen reader, one after the other. */
  readonly read: View[] = [];
  /** What the app has told its native views to do. */
  readonly commands: unknown[][] = [];

  constructor(
    private later: (act: () => void) => unknown,
    private copy: <T>(details: T) => T,
    private refuse: (fault: string) => void,
  ) {}

  /** What React Native expects as `nativeFabricUIManager`. A view never changes: a new one takes its place. */
  readonly manager = {
    createNode: (tag: number, kind: string, _root: number, props: View['props'], handle: Component): View => {
      return { tag, kind, props: { ...props }, children: [], handle, REANIMATED_MAGIC_KEY: true };
    },
    cloneNodeWithNewChildren: (view: View, children: View[] = []): View => ({ ...view, children }),
    cloneNodeWithNewProps: (view: View, props: object): View => ({ ...view, props: { ...view.props, ...props } }),
    cloneNodeWithNewChildrenAndProps: (view: View, ...[first, second]: [object, object?]): View => {
      const next = { ...view, children: second ? (first as View[]) : [], props: { ...view.props, ...(second ?? first) } };
      if (view.props.removeClippedSubviews && !next.props.removeClippedSubviews)
        this.refuse('Android never shows what comes into a view just as that ceases to remove what is out of sight');
      return next;
    },
    appendChild: (parent: View, child: View): View => (parent.children.push(child), parent),
    createChildSet: (): View[] => [],
    appendChildToSet: (set: View[], child: View): void => void set.push(child),
    completeRoot: (_root: number, set: View[]): void => {
      this.roots = set;
      this.later(this.tellPlaces);
    },
    registerEventHandler: (send: Send): void =>
      void (this.send = (handle, event, details) => send(handle, event, this.copy(details))),
    unstable_getCurrentEventPriority: () => undefined,
    dispatchCommand: (_: View, command: string, values: unknown[]) => void this.commands.push([command, ...values]),
    sendAccessibilityEvent: (view: View, event: string): void => {
      if (event === 'focus') this.read.push(view);
    },
    setIsJSResponder: () => undefined,
  };

  /** Every view that is shown, or of those the ones that take a press. What lies in front comes last. */
  all(enabled = false, views = this.roots): View[] {
    const wanted = views.filter((view) => isShown(view) && (!enabled || isEnabled(view)));
    return wanted.flatMap((view) => [view, ...this.all(enabled, view.children)]);
  }

  /** A view as it is drawn now, if it is still there. */
  present(wanted: View, views = this.roots): View | undefined {
    for (const view of views) {
      const found = view.tag === wanted.tag ? view : this.present(wanted, view.children);
      if (found) return found;
    }
    return undefined;
  }

  /** Every view that a screen reader finds: one that is hidden from it hides what lies in it. */
  heard(views = this.roots): View[] {
    const wanted = views.filter(
      ({ props }) => !props.accessibilityElementsHidden && props.importantForAccessibility !== 'no-hide-descendants',
    );
    return wanted.filter(isShown).flatMap((view) => [view, ...this.heard(view.children)]);
  }

  /** The frontmost view with that accessible name, test id or text. What lies under another screen isn't found. */
  find(name: string | RegExp, enabled?: boolean): View | undefined {
    const fits = (text: unknown) => (typeof name === 'string' ? text === name : typeof text === 'string' && name.test(text));
    const named = (view: View) =>
      fits(view.props.accessibilityLabel) || fits(view.props.testID) || (view.kind === 'RCTText' && fits(textOf(view)));
    return this.all(enabled).findLast((view) => named(view) && isInFront(view));
  }

  /** The screen of the app that is in front. */
  front(): AppScreen | undefined {
    const screens = this.all().map(({ handle }) => screenAround(handle));
    return screens.findLast((screen) => screen?.props.navigation.isFocused());
  }

  /** Calls a handler of the nearest component around a view that has it. */
  handle<T>({ handle }: View, handler: string, details: (properties: T) => object): void {
    let component: Component | null = handle;
    while (component && !component.memoizedProps?.[handler]) component = component.return;
    const properties = component?.memoizedProps as (Record<string, (details: object) => void> & T) | undefined;
    if (!properties) throw new Error(`Nothing there takes ${handler}`);
    properties[handler]?.(this.copy(details(properties)));
  }

  press({ handle, tag }: View): void {
    // Nothing is laid out: each view has a place of its own.
    const place = { pageX: 100 * tag, pageY: 9, locationX: 9, locationY: 9 };
    const touch = { identifier: 0, target: tag, ...place, timestamp: Date.now() };
    this.send(handle, 'topTouchStart', { ...touch, changedTouches: [touch], touches: [touch] });
    this.send(handle, 'topTouchEnd', { ...touch, changedTouches: [touch], touches: [] });
  }

  fill({ handle, tag }: View, text: string): void {
    const details = { target: tag, text, eventCount: ++this.edits };
    for (const event of ['topFocus', 'topChange', 'topEndEditing', 'topBlur']) this.send(handle, event, details);
  }

  /** Nothing is laid out: every view fills the screen, and every picture loads at once. */
  private tellPlaces = (): void => {
    for (const { tag, kind, props, handle } of this.all().filter((view) => !this.told.has(view.tag))) {
      this.told.add(tag);
      if (props.onLayout) this.send(handle, 'topLayout', { target: tag, layout: { x: 0, y: 0, ...size } });
      if (kind === 'RCTImageView') this.send(handle, 'topLoad', { target: tag, source: {} });
    }
  };
}
