// Every clip of the library, by name.
import type { Clip } from '../clip';
import { Dance_Loop } from './dance';
import { Farm_Harvest, Farm_Watering } from './farm';
import { Idle_FoldArms_Loop, Idle_Loop, Idle_No_Loop, Idle_TalkingPhone_Loop, Yes } from './idle';
import { Crouch_Idle_Loop, Fixing_Kneeling } from './low';
import { Consume, Interact, PickUp_Table } from './reach';
import { Sitting_Idle_Loop } from './sit';
import { Idle_Talking_Loop, Sitting_Talking_Loop } from './talk';
import { Jog_Fwd_Loop, Walk_Carry_Loop, Walk_Formal_Loop, Walk_Loop } from './walk';

export const clips: Record<string, Clip> = {
  Walk_Loop,
  Walk_Formal_Loop,
  Walk_Carry_Loop,
  Jog_Fwd_Loop,
  Idle_Loop,
  Idle_FoldArms_Loop,
  Idle_TalkingPhone_Loop,
  Idle_Talking_Loop,
  Idle_No_Loop,
  Yes,
  Consume,
  Dance_Loop,
  Crouch_Idle_Loop,
  Sitting_Idle_Loop,
  Sitting_Talking_Loop,
  PickUp_Table,
  Interact,
  Fixing_Kneeling,
  Farm_Watering,
  Farm_Harvest,
};
