import { EAgent, EAgentText } from './car.enums';

function picture(width: number, height: number, shapes: string): string {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">${shapes}</svg>`;
  return `data:image/svg+xml,${encodeURIComponent(svg)}`;
}

/** The provider's name, beside a small car in the provider's colour. */
function logo(agent: EAgent, colour: string): string {
  return picture(
    64,
    24,
    `<rect y="1" width="22" height="22" rx="6" fill="${colour}"/>
     <path d="M5 17v-5l2-5h8l2 5v5h-2.5v-1.5h-7V17z" fill="#fff"/>
     <path d="M7.2 11.5l1-3h5.6l1 3z" fill="${colour}"/>
     <text x="28" y="18" font-family="sans-serif" font-size="16" font-weight="600" fill="#222">${EAgentText[agent]}</text>`,
  );
}

/** Data URLs, so these pictures need no files. */
export const imagesUrl = {
  didi: logo(EAgent.DIDI, '#ff8c48'),
  caocao: logo(EAgent.CAOCAO, '#22a565'),
  yidao: logo(EAgent.YIDAO, '#e0525b'),
  shenzhou: logo(EAgent.SHENZHOU, '#3b4a66'),
  loading: picture(
    84,
    84,
    `<g fill="none" stroke-width="9"><circle cx="42" cy="42" r="34" stroke="#c9dcff"/>
     <path d="M42 8a34 34 0 0 1 34 34" stroke="#488aff" stroke-linecap="round">
     <animateTransform attributeName="transform" type="rotate" from="0 42 42" to="360 42 42" dur=".9s" repeatCount="indefinite"/>
     </path></g>`,
  ),
  /** The car from above, facing east. */
  car: picture(
    42,
    20,
    `<rect x="1" y="1" width="40" height="18" rx="7" fill="#ffa225" stroke="#fff" stroke-width="2"/>
     <path d="M26 5l6-1q3 6 0 12l-6-1zM12 5L8 4q-2 6 0 12l4-1z" fill="#3b4a66"/>`,
  ),
};

/** Undefined for an unknown provider. */
export function logoOf(agent: string | undefined): string | undefined {
  return agent && EAgentText[agent] && imagesUrl[agent.toLowerCase() as keyof typeof imagesUrl];
}
