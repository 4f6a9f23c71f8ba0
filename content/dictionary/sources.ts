// Finds the Polish texts that players see in the game's sources.
import { readdirSync, readFileSync } from 'node:fs';
import { basename, dirname, join, relative } from 'node:path';
import { parseSync } from 'vite';
import { cutMarkup, isMarkup, shownValues, valueMark } from './markup';
import { SAME, SHOWN, VAGUE } from './words';

export interface Found {
  text: string;
  component: string;
  /** Players see it. The others are single small words, which may as well be names in the code. */
  sure: boolean;
}

// biome-ignore lint/suspicious/noExplicitAny: a syntax tree is walked by the names of its fields
type Node = any;

const ROOT = join(import.meta.dirname, '../..');
/** Styles, shaders, skeletons and their clips, the plant page and the dictionaries. */
const SKIPPED = new RegExp(
  [
    '\\.(test|fixture)\\.|[-/]style\\.|graftstyle|shader',
    '^src/(plantpage|lang|room/plant|room/micro|room/lightblock|shell/styles|shell/picture/(fx|lightloops))',
    '^src/district/(facade|figures|people/(acts|phases)|sky/backdrop|trees|ways/walkways)',
    '^src/player/(hands|goods/(can|jar))',
  ].join('|'),
);
/** Shaders, colours, fonts and files. */
const CODE =
  /;$|;\s*\n|\{\s*\n|\b(vec[234]|uniform|varying|attribute|diffuseColor|smoothstep|void main)\b|\b(defined|max|translate|normalize)\(|#include|#if|\bu[A-Z]\w/;
const STYLE =
  /\b(rgba?|hsl|url)\(|\b(serif|monospace|system-ui|cursive)\b|[\d\ue000-\uefff](px|vh)\b|\.\w{3,5}$|data-|^\(\S+: \w+\)|^[#<"]|^U\+|\S=\S|\|/;
const NAME_IN_CODE = /^[\w{}:/.#-]*(?:[a-z][A-Z]|_|[#:/]|\{)[\w{}:/.#-]*$/;
/** What a text has that a name in code has not: a capital, a space, a sign or symbol in front. */
const TEXT = /^[^a-z]|[^\s{}\d]\s+\S/;
const POLISH = /[ąęśćżźółńĄĘŚĆŻŹÓŁŃ]/;
const WORD = /[A-Za-z\u00C0-\u017E]{2}/;
/** Calls that say something to developers alone. */
const SILENT = /^(console\.\w+|\w*Error|RegExp|URL)$/;
/** Calls that take names from the page or the code, not texts. */
const NAMING =
  /\.(querySelector(All)?|closest|matches|add|remove|toggle|has|get|test|startsWith|endsWith|includes)$/;
const COMPARING = /^([=!]==?|in|instanceof)$/;

export function findTexts(): Found[] {
  const files = readdirSync(join(ROOT, 'src'), { recursive: true, withFileTypes: true })
    .filter((file) => file.isFile() && file.name.endsWith('.ts'))
    .map((file) => relative(ROOT, join(file.parentPath, file.name)))
    .filter((file) => !SKIPPED.test(file))
    .sort();
  const sources = files.map((file) => ({ file, code: readFileSync(join(ROOT, file), 'utf8') }));
  const parsed = sources.map(({ file, code }) => ({
    file,
    code,
    tree: parseSync(file, code).program as Node,
  }));
  const makers = new Set(parsed.flatMap(({ tree }) => markupNames(tree)));
  // One-line functions that hand on what those make.
  const markup = new Set([...makers, ...parsed.flatMap(({ tree }) => markupNames(tree, makers))]);
  const found = parsed.flatMap(({ file, code, tree }) =>
    new Reader(componentOf(file), code, without(markup, tree)).read(tree),
  );
  const page = readFileSync(join(ROOT, 'index.html'), 'utf8').replace(/<(style|script)[\s\S]*?<\/\1>/g, '');
  for (const text of cutMarkup(page, new Set()))
    if (WORD.test(text) && !isSame(text)) found.push({ text, component: 'index', sure: true });
  return found;
}

/** Nothing but names and units: it reads the same in every language. */
const isSame = (text: string) => (text.match(/[\p{L}µ]{2,}/gu) ?? []).every((word) => SAME.has(word));

/** What a component's main file leaves to others stands in the folder of its name. */
function componentOf(file: string) {
  const inner = file.split('/').length > 3;
  return basename(inner ? dirname(file) : file, '.ts');
}

/** Names of functions and constants that hold markup: as an inserted value they end the text node before them. */
function markupNames(tree: Node, makers?: ReadonlySet<string>) {
  const names: string[] = [];
  walk(tree, (node) => {
    const body =
      node.type === 'FunctionDeclaration'
        ? node.body
        : node.type === 'VariableDeclarator' && /Function/.test(node.init?.type)
          ? node.init
          : null;
    if (!body || !node.id?.name || (makers && !body.expression)) return;
    if (holdsMarkup(body, makers && without(makers, tree))) names.push(node.id.name);
  });
  return names;
}

/** A function of the same name in the file itself comes first: what does it make? */
function without(makers: ReadonlySet<string>, tree: Node) {
  const left = new Set(makers);
  walk(tree, (node) => {
    const made = node.type === 'VariableDeclarator' ? node.init : node;
    if (/^(Arrow)?Function/.test(made?.type) && !holdsMarkup(made)) left.delete(node.id?.name);
  });
  return left;
}

function holdsMarkup(tree: Node, makers?: ReadonlySet<string>) {
  let holds = false;
  walk(tree, (node) => {
    if (node.type === 'Literal') holds ||= isMarkup(String(node.value));
    if (node.type === 'TemplateElement') holds ||= /<\/?[a-z]/.test(node.value.cooked);
    if (node.type === 'CallExpression') holds ||= makers?.has(node.callee.name) ?? false;
  });
  return holds;
}

function walk(node: Node, visit: (node: Node) => void) {
  visit(node);
  for (const child of children(node)) walk(child, visit);
}

function children(node: Node): Node[] {
  return Object.values(node)
    .flat()
    .filter((value: Node) => value && typeof value === 'object' && typeof value.type === 'string');
}

class Reader {
  private readonly found: Found[] = [];
  /** Constants of this file that hold markup. */
  private readonly local = new Set<string>();

  constructor(
    private readonly component: string,
    private readonly code: string,
    private readonly markup: ReadonlySet<string>,
  ) {}

  read(tree: Node) {
    walk(tree, (node) => {
      if (node.type === 'VariableDeclarator' && node.id.name && node.init && !/Function/.test(node.init.type))
        if (holdsMarkup(node.init)) this.local.add(node.id.name);
    });
    this.visit(tree, false);
    return this.found;
  }

  /** `shown`: the value of this expression is known to stand on the screen. */
  private visit(node: Node, shown: boolean): void {
    if (!node) return;
    switch (node.type) {
      case 'Literal':
      case 'TemplateLiteral':
        this.template(node, shown);
        return;
      case 'ExportNamedDeclaration':
        if (node.declaration) this.visit(node.declaration, false);
        return;
      case 'ImportDeclaration':
      case 'ImportExpression':
      case 'ExportAllDeclaration':
      case 'TaggedTemplateExpression':
        return;
      case 'BinaryExpression':
        if (node.operator === '+' && this.isText(node)) {
          this.template(node, shown);
          return;
        }
        if (COMPARING.test(node.operator)) return;
        break;
      case 'ConditionalExpression':
        this.visit(node.test, false);
        this.visit(node.consequent, shown);
        this.visit(node.alternate, shown);
        return;
      case 'LogicalExpression':
        this.visit(node.left, shown && node.operator !== '&&');
        this.visit(node.right, shown);
        return;
      case 'ParenthesizedExpression':
      case 'TSAsExpression':
      case 'TSSatisfiesExpression':
      case 'TSNonNullExpression':
        this.visit(node.expression, shown);
        return;
      case 'SwitchCase':
        for (const child of node.consequent) this.visit(child, false);
        return;
      case 'Property':
      case 'PropertyDefinition':
        if (node.computed) this.visit(node.key, false);
        this.visit(node.value, false);
        return;
      case 'MemberExpression':
        this.visit(node.object, false);
        if (node.computed && node.property.type !== 'Literal') this.visit(node.property, false);
        return;
      case 'CallExpression':
      case 'NewExpression': {
        const name = this.code.slice(node.callee.start, node.callee.end).replace(/\s+/g, '');
        this.visit(node.callee, false);
        if (SILENT.test(name)) return;
        const texts = NAMING.test(name)
          ? node.arguments.filter(({ type }: Node) => type !== 'Literal')
          : node.arguments;
        for (const argument of texts) this.visit(argument, name === 'counted' || (shown && name === 'esc'));
        return;
      }
      default:
        if (node.type.startsWith('TS')) return;
    }
    for (const child of children(node)) this.visit(child, false);
  }

  private isText(node: Node): boolean {
    if (node.type === 'BinaryExpression') return this.isText(node.left) || this.isText(node.right);
    return node.type === 'TemplateLiteral' || (node.type === 'Literal' && typeof node.value === 'string');
  }

  /** One text with its inserted values: a literal, a template, or several added up. */
  private template(node: Node, shown: boolean) {
    const values: Node[] = [];
    const insert = (value: Node) => valueMark(values.push(value) - 1);
    const compose = (part: Node): string => {
      if (part.type === 'Literal') return typeof part.value === 'string' ? part.value : '';
      if (part.type === 'BinaryExpression' && part.operator === '+')
        return compose(part.left) + compose(part.right);
      if (part.type !== 'TemplateLiteral') return insert(part);
      return part.quasis
        .map(
          (q: Node, i: number) => q.value.cooked + (part.expressions[i] ? insert(part.expressions[i]) : ''),
        )
        .join('');
    };
    const text = compose(node);
    if (CODE.test(text) || (!isMarkup(text) && !POLISH.test(text) && STYLE.test(text))) return;
    const breaks = new Set(values.flatMap((value, i) => (this.bringsMarkup(value) ? [i] : [])));
    const inMarkup = isMarkup(text);
    // A quoted text with line breaks is painted line by line.
    const lines = node.type === 'Literal' ? text.split('\n') : [text];
    for (const key of lines.flatMap((line) => cutMarkup(line, breaks))) {
      const words = key.replace(/\{\d+\}/g, ' ');
      if (!WORD.test(words) || isSame(words) || VAGUE.has(key)) continue;
      const sure =
        SHOWN.has(key) ||
        shown ||
        inMarkup ||
        POLISH.test(words) ||
        (TEXT.test(key) && !NAME_IN_CODE.test(key));
      this.found.push({ text: key, component: this.component, sure });
    }
    const seen = shownValues(text);
    const plain = shown || inMarkup || POLISH.test(text);
    values.forEach((value, i) => {
      this.visit(value, plain && seen.has(i));
    });
  }

  private bringsMarkup(value: Node) {
    if (holdsMarkup(value)) return true;
    let brings = false;
    walk(value, (node) => {
      if (node.type === 'CallExpression') brings ||= this.markup.has(node.callee.name);
      if (node.type === 'Identifier') brings ||= this.local.has(node.name);
    });
    return brings;
  }
}
