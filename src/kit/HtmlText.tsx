import { parseDocument } from 'htmlparser2';
import React from 'react';
import { StyleSheet, Text, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { pressBy } from '@/platform/focus';
import { trimText } from '@/core/helpers/text';
import { openIfServed } from '@/core/helpers/webAddress';
import { AppText, enlarged } from './AppText';
import { Picture } from './Picture';
import { brandColours, colours, space, type } from './theme';

/**
 * Shows a fragment of HTML from the server as formatted text. What isn't text, form or picture is
 * left out, so nothing in it runs or opens by itself; a link opens when it is pressed.
 */

type Node = ReturnType<typeof parseDocument>['children'][number];
type Attributes = Record<string, string | undefined>;

interface Element {
  name: string;
  attribs: Attributes;
  children: Node[];
}

/** What text takes over from the elements around it. */
interface Look {
  style: TextStyle;
  /** How many of them there are. */
  depth: number;
  link?: string;
  selectable?: boolean;
}

/** Their content is no text; nor is that of comments, scripts and styles, which are no tags here. */
const left = new Set([
  'script',
  'style',
  'head',
  'title',
  'template',
  'noscript',
  'iframe',
  'object',
  'svg',
  'select',
  'textarea',
]);

const bold: TextStyle = { fontWeight: '700' };
const italic: TextStyle = { fontStyle: 'italic' };
const underlined: TextStyle = { textDecorationLine: 'underline' };
const struck: TextStyle = { textDecorationLine: 'line-through' };

const inline: Record<string, TextStyle> = {
  b: bold,
  strong: bold,
  th: bold,
  i: italic,
  em: italic,
  u: underlined,
  ins: underlined,
  s: struck,
  del: struck,
  strike: struck,
  small: type.small,
  center: { textAlign: 'center' },
  h1: type.title,
  h2: { ...type.title, fontSize: 19, lineHeight: 25 },
  h3: type.heading,
  h4: bold,
  h5: bold,
  h6: bold,
};

const blocks = new Set(
  'address article aside blockquote center dd div dl dt fieldset figcaption figure footer form h1 h2 h3 h4 h5 h6 header li main nav ol p pre section table tbody td tfoot th thead tr ul'.split(
    ' ',
  ),
);

interface Props {
  html: string | undefined;
  /** The look of the text where the fragment gives none. */
  textStyle?: TextStyle;
  style?: StyleProp<ViewStyle>;
  /** The text can be marked and copied. Not in a row that opens at a press: Android keeps the press for the text. */
  selectable?: boolean;
}

export function HtmlText({ html, textStyle, style, selectable }: Props) {
  const content = React.useMemo(
    () => flow(parseDocument(trimText(html)).children, { style: textStyle ?? {}, depth: 0, selectable }),
    [html, textStyle, selectable],
  );
  return <View style={style}>{content}</View>;
}

/** The words of a fragment alone. */
export const plainText = (html: string | null | undefined): string => wordsOf(parseDocument(trimText(html)).children).trim();

/** However deep they lie. */
function wordsOf(nodes: Node[]): string {
  const ahead = nodes.slice().reverse();
  let words = '';
  for (let node = ahead.pop(); node; node = ahead.pop()) {
    if (node.type === 'text') words += (node as { data: string }).data;
    else if ('children' in node && !left.has((node as unknown as Element).name))
      for (let last = node.children.length - 1; last >= 0; last--) ahead.push(node.children[last]!);
  }
  return words;
}

/** Each level is a view in a view, or a call in a call: thousands of them, which anybody can write, would end the app. */
const deepest = 50;

/** Draws nodes one under another: text that belongs together as one piece, between blocks and pictures. */
function flow(nodes: Node[], outer: Look): React.ReactNode[] {
  const drawn: React.ReactNode[] = [];
  let runs: { text: string; look: Look }[] = [];
  const endText = () => {
    const text = paragraph(runs, drawn.length);
    if (text) drawn.push(text);
    runs = [];
  };
  const write = (text: string, look: Look) => void runs.push({ text: text.replace(/[ \t\r\n\f]+/g, ' '), look });
  const walk = (node: Node, look: Look) => {
    if (node.type === 'text') return write((node as { data: string }).data, look);
    if (node.type !== 'tag') return;
    const element = node as unknown as Element;
    const { name, attribs, children } = element;
    if (left.has(name)) return;
    if (name === 'br') {
      runs.push({ text: '\n', look });
      return;
    }
    const inner = lookOf(element, look);
    if (inner.depth > deepest) return write(wordsOf(children), inner);
    if (name === 'img' || name === 'hr' || blocks.has(name)) {
      endText();
      const key = drawn.length;
      if (name === 'hr') drawn.push(<View key={key} style={styles.line} />);
      else if (name === 'img') drawn.push(<HtmlPicture key={key} attributes={attribs} />);
      else drawn.push(<Block key={key} element={element} look={inner} />);
      return;
    }
    children.forEach((child) => walk(child, inner));
  };
  nodes.forEach((node) => walk(node, outer));
  endText();
  return drawn;
}

/** Blanks at the ends of lines don't count, nor does a last break, as in a browser. */
function paragraph(runs: { text: string; look: Look }[], key: number): React.ReactNode {
  let before = '\n';
  const pieces = runs
    .map(({ text, look }) => {
      const piece = /[ \n]$/.test(before) ? text.replace(/^ /, '') : text;
      before = piece || before;
      return { text: piece, look };
    })
    .filter(({ text }) => text);
  if (!pieces.some(({ text }) => text.trim() || text === '\n' || text === '\u00A0')) return undefined;
  if (pieces.length > 1 && pieces[pieces.length - 1]?.text === '\n') pieces.pop();
  const { style, selectable } = pieces[0]?.look ?? {};
  return (
    <AppText key={key} selectable={selectable} style={{ textAlign: style?.textAlign }}>
      {pieces.map(({ text, look }, index) => (
        <Text
          key={index}
          allowFontScaling={false}
          style={enlarged(look.style)}
          {...(look.link && {
            accessibilityRole: 'link',
            onPress: () => openIfServed(look.link ?? ''),
            ...pressBy('Enter', ' '),
          })}
        >
          {text}
        </Text>
      ))}
    </AppText>
  );
}

function lookOf({ name, attribs }: Element, outer: Look): Look {
  const style = { ...outer.style, ...inline[name], ...ownStyle(attribs) };
  const link = name === 'a' && /^(https?:|mailto:|tel:)/i.test(attribs.href?.trim() ?? '') ? attribs.href?.trim() : outer.link;
  return {
    ...outer,
    depth: outer.depth + 1,
    link,
    style: link && !outer.link ? { ...style, ...underlined, color: brandColours().accent } : style,
  };
}

/** The few styles that texts from an editor carry. */
function ownStyle({ style = '', align, color }: Attributes): TextStyle {
  const given = Object.fromEntries(
    style.split(';').map((each) => {
      const [property = '', value = ''] = each.split(':');
      return [property.trim().toLowerCase(), value.trim().toLowerCase()];
    }),
  ) as Attributes;
  const own: TextStyle = {};
  const ink = given.color ?? color;
  if (ink && /^(#[\da-f]{3,8}|rgba?\([\d\s.,%]+\)|[a-z]+)$/i.test(ink) && ink !== 'inherit') own.color = ink;
  if (/^(bold|[6-9]00)/.test(given['font-weight'] ?? '')) own.fontWeight = '700';
  if (given['font-style'] === 'italic') own.fontStyle = 'italic';
  const decoration = /underline|line-through/.exec(given['text-decoration'] ?? '')?.[0];
  if (decoration) own.textDecorationLine = decoration as 'underline';
  const side = /^(left|right|center|justify)$/.exec(given['text-align'] ?? align ?? '')?.[0];
  if (side) own.textAlign = side as 'left';
  const size = /^([\d.]+)(px|pt)$/.exec(given['font-size'] ?? '');
  if (size) {
    own.fontSize = Math.min(30, Math.max(11, Number(size[1]) * (size[2] === 'pt' ? 4 / 3 : 1)));
    own.lineHeight = Math.round(own.fontSize * 1.4);
  }
  return own;
}

function Block({ element, look }: { element: Element; look: Look }) {
  const { name, children } = element;
  if (name === 'ul' || name === 'ol') {
    const items = children.filter((child) => (child as unknown as Element).name === 'li') as unknown as Element[];
    return (
      <View style={styles.list}>
        {items.map((item, index) => (
          <View key={index} style={styles.item}>
            <AppText style={[look.style, styles.marker]}>{name === 'ol' ? `${index + 1}.` : '•'}</AppText>
            <View style={styles.fill}>{flow(item.children, lookOf(item, look))}</View>
          </View>
        ))}
      </View>
    );
  }
  return <View style={styles[name as keyof typeof styles] as ViewStyle}>{flow(children, look)}</View>;
}

/** A picture in its own size, or as wide as the text where it is wider. */
function HtmlPicture({ attributes: { src = '', alt, width, height } }: { attributes: Attributes }) {
  const [size, setSize] = React.useState<{ width: number; height: number }>();
  const source = src.trim().replace(/^(http:)?\/\//i, 'https://');
  if (!/^https:\/\//i.test(source)) return null;
  return (
    <Picture
      source={source}
      fit="contain"
      label={alt ?? ''}
      onLoad={setSize}
      style={[
        styles.picture,
        {
          width: Number(width) || size?.width || '100%',
          aspectRatio: size ? size.width / size.height : Number(width) / Number(height) || 1.6,
        },
      ]}
    />
  );
}

const cell = { flex: 1, padding: space.s, borderRightWidth: 1, borderColor: colours.line } as const;

const styles = StyleSheet.create({
  p: { marginBottom: space.s },
  h1: { marginTop: space.s, marginBottom: space.s },
  h2: { marginTop: space.s, marginBottom: space.s },
  h3: { marginTop: space.s, marginBottom: space.xs },
  blockquote: { paddingLeft: space.m, marginBottom: space.s, borderLeftWidth: 3, borderColor: colours.line },
  table: { marginBottom: space.s, borderWidth: 1, borderBottomWidth: 0, borderRightWidth: 0, borderColor: colours.line },
  tr: { flexDirection: 'row', borderBottomWidth: 1, borderColor: colours.line },
  td: cell,
  th: cell,
  list: { marginBottom: space.s, gap: space.xs },
  item: { flexDirection: 'row', gap: space.s },
  marker: { minWidth: 16, textAlign: 'right' },
  fill: { flex: 1 },
  line: { height: 1, marginVertical: space.m, backgroundColor: colours.line },
  picture: { maxWidth: '100%', marginVertical: space.s },
});
