/** The words of the knowledge base in one language. Keys are the same, in the same order, in all of them. */
export interface Words {
  /** How long the first plant takes. */
  czas: string;
  stres: Record<'niski' | 'sredni', string>;
  etykiety: { objawy: string; przyczyna: string; co_zrobic: string };
  arts: Record<string, ArticleWords>;
  problemy: Record<string, { tytul: string; objawy: string; przyczyna: string; co_zrobic: string }>;
  /** Names of the glossary's categories. */
  kat: Record<string, string>;
  /** By category and id: the term, and what it means. */
  hasla: Record<string, Record<string, [term: string, meaning: string]>>;
}

export interface ArticleWords {
  tytul: string;
  jednym_zdaniem: string;
  dlaczego?: string;
  kiedy?: string;
  potrzebujesz?: string[];
  /** Title and text. */
  kroki?: [string, string][];
  sekcje?: [string, string][];
  /** By days. */
  po_zabiegu?: Record<string, string>;
  bledy?: string[];
  zaawansowane?: string;
  wiecej?: string;
  uwaga_prawna?: string;
}
