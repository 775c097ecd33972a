#!/usr/bin/env dotnet
// Writes the tables of the heroes' attacks and skills: dotnet skills.cs. Damage values are multiples of the hero's
// attack. Skills grow evenly with each level, passive skills faster at first.
using System.Globalization;
using System.Runtime.CompilerServices;

// Turns the hand-written lists below into CSV tables, hero by hero. The main loop writes a hero's
// attacks, then the active and passive skills, while each step adds the paths of its tables to a
// shared config list that is written last. Effects and bonuses are laid out vertically: one
// key-value pair per row, with the pairs that all levels share only in the rows of level 1. Every
// row must therefore have as many cells as the header, even when most are empty. The invariant
// culture has to be set first, since numbers are both parsed and formatted with it.
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
// Also the divisor base for the cooldown in WriteSkill, so a change here alters the cooldowns of
// the levels in between, not just the number of rows.
const int levels = 60;

// Attacks by hero: on the ground, in the air and out of a dash. The last one in the air is the landing of the plunge
// attack. On the ground, 4.4/2 is the total damage of two hits. In the air and out of a dash, each hit deals the full
// value. The letter is the kind of damage: p for physical, m for magical, b for both.
string[] attacks =
[
    "p | 1.1 1.2 1.75 5.2/2 | 1 1.3 0.9 2.6 | 2.8",
    "p | 0.65 0.65 1.2/2 7/6 | 0.8 0.8 0.5 1.8 | 0.7",
    "p | 0.88 0.88 1.4 4.8/2 | 0.85 1.1 0.8 2.2 | 2.6",
    "p | 1.25 1.3 2.5/2 3.9 | 1.2 1.5 1 3 | 3.2",
    "m | 1 1 1.8/2 3.9 | 0.95 0.95 1.5 0.8 2.4 | 2.6",
    "b | 0.85 0.85 2.5/3 3.3 | 0.9 1.2 0.7 0.8 2.2 | 2.9",
    "b | 1.4 1.4 2.15 5.6/2 | 1.1 1.4 1.3 1 3 | 3",
    "m | 1 1 1.8/2 3.1/5 | 0.2 0.2 0.2 0.3 | 0.5",
];

// Cooldown and duration in seconds, number of hits, total damage of all hits at the first level, and its increase per level.
Skill[] skills =
[
    new(0, 1, "vuru_sky_fang", "vuru_skill_1", 7, 0, 2, 4.6, 0.2),
    new(0, 4, "vuru_red_chain", "vuru_skill_2", 11, 0, 6, 8, 0.36),
    new(0, 7, "vuru_night_wheel", "vuru_skill_3", 14, 2.4, 9, 9, 0.4),
    new(0, 10, "vuru_last_dusk", "vuru_skill_4", 32, 0, 6, 23, 1.05),
    new(1, 1, "rezidu_low_road", "rezidu_skill_1", 8, 0.7, 6, 5, 0.22) { Effect = "30 0.16 0.14" },
    new(1, 4, "rezidu_last_word", "rezidu_skill_2", 10, 0, 8, 8, 0.36) { Effect = "30 0.12 0.12" },
    new(1, 7, "rezidu_parting_gift", "rezidu_skill_3", 13, 0, 5, 2.8, 0.12) { AdditionalId = 701, AdditionalPower = 6.4 },
    new(1, 10, "rezidu_high_noon", "rezidu_skill_4", 32, 0, 8, 11.5, 0.5) { AdditionalId = 702, AdditionalPower = 11 },
    new(2, 1, "videvu_crosswind", "videvu_skill_1", 7, 0, 4, 4.6, 0.2),
    new(2, 4, "videvu_sickle_moon", "videvu_skill_2", 9, 0, 1, 6.8, 0.3) { InAir = true },
    new(2, 7, "videvu_thousand_cuts", "videvu_skill_3", 13, 0, 7, 8.6, 0.38),
    new(2, 10, "videvu_eye_of_the_storm", "videvu_skill_4", 30, 0, 9, 20.5, 0.9),
    new(3, 1, "ruziro_iron_vow", "ruziro_skill_1", 8, 0, 2, 5, 0.22),
    new(3, 4, "ruziro_battering_ram", "ruziro_skill_2", 11, 0, 2, 7.4, 0.33) { Effect = "2 1 0.8" },
    new(3, 7, "ruziro_falling_star", "ruziro_skill_3", 14, 0, 2, 9, 0.4) { Effect = "30 0.12 0.14" },
    new(3, 10, "ruziro_siege", "ruziro_skill_4", 34, 0, 3, 11, 0.5) { AdditionalId = 1001, AdditionalPower = 10 },
    new(4, 1, "zezozir_verdict", "zezozir_skill_1", 7, 0, 1, 4.8, 0.21) { InAir = true },
    new(4, 4, "zezozir_choir", "zezozir_skill_2", 12, 0, 10, 8.4, 0.38),
    new(4, 7, "zezozir_full_bloom", "zezozir_skill_3", 13, 0, 3, 9.6, 0.43),
    new(4, 10, "zezozir_worldfall", "zezozir_skill_4", 32, 0, 7, 20, 0.9),
    new(5, 1, "raredu_five_needles", "raredu_skill_1", 7, 0, 4, 4.8, 0.21) { InAir = true },
    new(5, 4, "raredu_passing_cut", "raredu_skill_2", 9, 0, 2, 4.8, 0.21),
    new(5, 7, "raredu_star_dance", "raredu_skill_3", 13, 0, 11, 7.4, 0.33)
    {
        Effect = "effect_type,Poison stat_id,PhysicalDamage calculation,PercentMultiplier value,0.08 duration,4", AdditionalId = 701, AdditionalPower = 1.6,
    },
    new(5, 10, "raredu_open_sky", "raredu_skill_4", 32, 0, 4, 6, 0.27) { AdditionalId = 1001, AdditionalPower = 12, AdditionalHits = 7 },
    new(6, 1, "rudevav_rocket_fist", "rudevav_skill_1", 8, 0, 2, 5, 0.22) { Effect = "30 0.1 0.14" },
    new(6, 4, "rudevav_maw", "rudevav_skill_2", 10, 0, 1, 3.4, 0.15)
    {
        Effect = "effect_type,Poison stat_id,PhysicalDamage calculation,PercentMultiplier value,0.05 duration,4", AdditionalId = 402, AdditionalPower = 4,
        AdditionalEffect = "29 0.16 0.24",
    },
    new(6, 7, "rudevav_maelstrom", "rudevav_skill_3", 14, 0, 2, 4.8, 0.21) { Effect = "30 0.12 0.14", AdditionalId = 701, AdditionalPower = 3.6 },
    new(6, 10, "rudevav_world_breaker", "rudevav_skill_4", 34, 0, 7, 5, 0.22) { AdditionalId = 1001, AdditionalPower = 14 },
    new(7, 1, "derazududed_storm_of_suns", "derazududed_skill_1", 11, 0, 5, 4.2, 0.18),
    new(7, 4, "derazududed_lightning", "derazududed_skill_2", 12, 0, 8, 5, 0.22) { AdditionalId = 402, AdditionalPower = 3.4, AdditionalHits = 2 },
    new(7, 7, "derazududed_fallen_sun", "derazududed_skill_3", 14, 0, 1, 6.2, 0.27),
    new(7, 10, "derazududed_eclipse", "derazududed_skill_4", 34, 0, 2, 6, 0.26) { AdditionalId = 1001, AdditionalPower = 10 },
];

// Passive skills. Each bonus has a value for the first level and an increase per level. 4:NumberAttack changes a stat
// of the skill with id 4. 4:CriticalRate! changes a stat of the hero, but only for hits by that skill.
Passive[] passives =
[
    new(0, 2, "vuru_sharp_fang", "PhysicalDamage% 0.04 0.03"),
    new(0, 3, "vuru_thick_hide", "PhysicalDefense% 0.06 0.04"),
    new(0, 5, "vuru_long_chain", "4:NumberAttack 2 0", "4:SkillDamage% 0.2 0.05"),
    new(0, 6, "vuru_harvest", "4:SkillDamage% 0.05 0.04") { Cooldown = -1 },
    new(0, 8, "vuru_free_wheel", "7:SkillDamage% 0.05 0.04"),
    new(0, 9, "vuru_long_night", "7:Duration 0.8 0.05", "7:SkillDamage% 0.02 0.02"),
    new(0, 11, "vuru_quick_hand", "AttackSpeed% 0.03 0.015"),
    new(0, 12, "vuru_long_breath", "CoolDown 0.02 0.005"),
    new(1, 2, "rezidu_fine_powder", "PhysicalDamage% 0.04 0.03"),
    new(1, 3, "rezidu_long_coat", "PhysicalDefense% 0.06 0.04"),
    new(1, 5, "rezidu_cold_eye", "4:CriticalRate! 0.2 0.016"),
    new(1, 6, "rezidu_hard_lead", "4:SkillDamage% 0.03 0.03"),
    new(1, 8, "rezidu_more_powder", "7:SkillDamage% 0.1 0.06"),
    new(1, 9, "rezidu_light_hand", "7:SkillDamage% 0.04 0.03") { Cooldown = -1 },
    new(1, 11, "rezidu_quick_draw", "AttackSpeed% 0.03 0.015"),
    new(1, 12, "rezidu_steady_breath", "CoolDown 0.02 0.005"),
    new(2, 2, "videvu_second_wind", "1:SkillDamage% 0.04 0.03") { Cooldown = -0.4 },
    new(2, 3, "videvu_soft_step", "PhysicalDefense% 0.06 0.04"),
    new(2, 5, "videvu_new_moon", "4:SkillDamage% 0.04 0.03") { Cooldown = 1, Chance = 0.25 },
    new(2, 6, "videvu_keen_moon", "4:CriticalRate! 0.2 0.016"),
    new(2, 8, "videvu_last_cut", "7:NumberAttack 2 0", "7:SkillDamage% 0.2 0.05"),
    new(2, 9, "videvu_open_wounds", "7:SkillDamage% 0.02 0.02")
    {
        Hits = "opt_type,Effect affect_id,7 effect_type,NotExplosionMark step,4 duration,4 stack_type,RESET_TIME_STACK_VALUE stat_id,PhysicalDamage calculation,PercentMultiplier value,0.6",
    },
    new(2, 11, "videvu_light_blades", "AttackSpeed% 0.03 0.015"),
    new(2, 12, "videvu_calm", "CoolDown 0.02 0.005"),
    new(3, 2, "ruziro_oath", "PhysicalDamage% 0.02 0.015") { TriggeredEffect = "effect_type,StatChanger vfx_type,0 stat_id,PhysicalDamage calculation,1 other_value,0.15 duration,5" },
    new(3, 3, "ruziro_restless", "1:SkillDamage% 0.04 0.03") { Cooldown = -0.8 },
    new(3, 5, "ruziro_iron_brow", "4:SkillDamage% 0.1 0.06"),
    new(3, 6, "ruziro_spite", "4:SkillDamage% 0.03 0.03") { Cooldown = -1 },
    new(3, 8, "ruziro_heavy_star", "7:SkillDamage% 0.1 0.06"),
    new(3, 9, "ruziro_spoils", "7:SkillDamage% 0.04 0.03") { TriggeredEffect = "effect_type,Healing stat_id,MaxHealth calculation,3 value,0.03 duration,3.1" },
    new(3, 11, "ruziro_steady_arm", "AttackSpeed% 0.03 0.015"),
    new(3, 12, "ruziro_deep_breath", "CoolDown 0.02 0.005"),
    new(4, 2, "zezozir_long_shadow", "1:SkillDamage% 0.04 0.03"),
    new(4, 3, "zezozir_harsh_verdict", "1:CriticalRate! 0.2 0.016"),
    new(4, 5, "zezozir_full_voice", "4:SkillDamage% 0.05 0.04")
    {
        Hits = "opt_type,Effect affect_id,4 effect_type,ExplosionMark step,3 range,2.5 duration,5 stack_type,RESET_TIME_STACK_VALUE damage_type,2 stat_id,MagicalDamage calculation,3 value,0.5",
    },
    new(4, 6, "zezozir_wandering_choir", "4:SkillDamage% 0.03 0.03"),
    new(4, 8, "zezozir_late_summer", "7:SkillDamage% 0.1 0.06"),
    new(4, 9, "zezozir_evergreen", "7:SkillDamage% 0.04 0.03") { Cooldown = -0.6 },
    new(4, 11, "zezozir_quick_thought", "AttackSpeed% 0.03 0.015"),
    new(4, 12, "zezozir_clear_mind", "CoolDown 0.02 0.005"),
    new(5, 2, "raredu_sharp_needles", "1:SkillDamage% 0.1 0.06"),
    new(5, 3, "raredu_needle_eye", "1:CriticalRate! 0.2 0.016"),
    new(5, 5, "raredu_long_step", "4:SkillDamage% 0.1 0.06"),
    new(5, 6, "raredu_no_farewell", "4:SkillDamage% 0.04 0.03") { Cooldown = -0.5 },
    new(5, 8, "raredu_slow_venom", "7:SkillDamage% 0.04 0.03") { Duration = 3 },
    new(5, 9, "raredu_wide_star", "7:SkillDamage% 0.04 0.03"),
    new(5, 11, "raredu_light_wrist", "AttackSpeed% 0.03 0.015"),
    new(5, 12, "raredu_composure", "CoolDown 0.02 0.005"),
    new(6, 2, "rudevav_no_rest", "1:SkillDamage% 0.04 0.03") { Cooldown = -0.5 },
    new(6, 3, "rudevav_broken_plate", "1:SkillDamage% 0.04 0.03") { TriggeredEffect = "effect_type,StatChanger vfx_type,1 stat_id,PhysicalDefense calculation,2 value,-0.3 duration,5" },
    new(6, 5, "rudevav_second_bite", "4:SkillDamage% 0.04 0.03") { Cooldown = -0.5 },
    new(6, 6, "rudevav_sharp_teeth", "4:CriticalRate! 0.2 0.016"),
    new(6, 8, "rudevav_undertow", "7:SkillDamage% 0.04 0.03") { Cooldown = -0.5 },
    new(6, 9, "rudevav_deep_water", "7:SkillDamage% 0.04 0.03") { Chance = 0.5 },
    new(6, 11, "rudevav_loose_chains", "AttackSpeed% 0.03 0.015"),
    new(6, 12, "rudevav_restless_fists", "CoolDown 0.02 0.005"),
    new(7, 2, "derazududed_sunspots", "1:CriticalRate! 0.2 0.016"),
    new(7, 3, "derazududed_wildfire", "1:SkillDamage% 0.03 0.03")
    {
        Hits = "opt_type,Effect affect_id,1 effect_type,Burn stat_id,MagicalDamage calculation,PercentMultiplier value,0.05 duration,3",
    },
    new(7, 5, "derazududed_thunder", "4:SkillDamage% 0.1 0.06"),
    new(7, 6, "derazududed_hidden_light", "4:CriticalRate! 0.2 0.016"),
    new(7, 8, "derazududed_afterglow", "7:SkillDamage% 0.04 0.03") { Hits = "opt_type,Damage affect_id,7 damage_type,2 stat_id,MagicalDamage calculation,3 value,1.5" },
    new(7, 9, "derazududed_bullseye", "7:CriticalRate! 0.2 0.016"),
    new(7, 11, "derazududed_nimble_light", "AttackSpeed% 0.03 0.015"),
    new(7, 12, "derazududed_serenity", "CoolDown 0.02 0.005"),
];

// The position of a name is the number written as stat_id, so PhysicalDamage is 2 and
// MagicalDamage is 3, as in the literal rows of the attacks and skills. The empty first entry
// makes the numbers start at 1. Reordering the list would silently change the meaning of the
// tables.
string[] stats = ["", "Health", "PhysicalDamage", "MagicalDamage", "AttackSpeed", "MoveSpeed", "PhysicalDefense", "MagicResistance", "CriticalRate", "CriticalDamage"];
// Numbers for stats of a skill instead of the hero, again by position: SkillDamage is 2 and
// NumberAttack is 4. Option.Read chooses between the two lists.
string[] skillStats = ["", "Cooldown", "SkillDamage", "Duration", "NumberAttack", "Chance", "FinalValue"];
// Text keys for the stats that passive skills change. DescribeBonus looks them up directly, so a
// bonus on a stat without an entry here stops the program with an exception.
var textKeys = new Dictionary<string, string>
{
    ["PhysicalDamage"] = "attack_dmg", ["PhysicalDefense"] = "armor", ["AttackSpeed"] = "speed_attack", ["CoolDown"] = "skill_cooldown_less",
    ["CriticalRate"] = "critical_rate", ["SkillDamage"] = "skill_damage", ["Duration"] = "skill_duration", ["NumberAttack"] = "skill_strikes",
};

// The index in attacks is the hero's id, which ties the three lists together: a skill or passive
// whose Hero has no entry in attacks is never written.
for (var hero = 0; hero < attacks.Length; hero++)
{
    // After the split, parts[0] is the letter for the kind of damage, and parts[1] to parts[3] are
    // the ground, air and dash values.
    var (parts, config) = (attacks[hero].Split('|', StringSplitOptions.TrimEntries), new List<string>());
    // Ids are the given base plus the position from 1: ground attacks get 101 and up, air attacks
    // 111 and up, and the dash attack 121. More than ten ground attacks would run into the ids of
    // the air attacks.
    WriteAttacks("Attack", "attack_{0}", 100, parts[1]);
    WriteAttacks("AirAttack", "air_attack_{0}", 110, parts[2]);
    // This name has no placeholder, so a second dash value would overwrite the table of the first.
    WriteAttacks("DashAttack", "dash_attack", 120, parts[3]);
    if (skills.Any(skill => skill.Hero == hero)) config.Add($"Passive,Char_{hero}/passive");
    foreach (var skill in skills.Where(skill => skill.Hero == hero)) WriteSkill(skill, config);
    foreach (var passive in passives.Where(passive => passive.Hero == hero)) WritePassive(passive, config);
    // Comes after all other steps because each of them appends to config, and the rows keep that
    // order.
    Write($"Char_{hero}/config", "type,skill", config);

    // Writes one table per space-separated value and lists it in config. It uses hero, parts and
    // config of the current pass of the loop.
    void WriteAttacks(string type, string name, int firstId, string powers)
    {
        foreach (var (i, power) in powers.Split(' ').Index())
        {
            var file = $"Char_{hero}/{string.Format(name, i + 1)}";
            // The number before the slash is written undivided, with the hits in the count column:
            // 5.2/2 gives value 5.2 and count 2. Without a slash the count is 1.
            var (value, hits) = power.Split('/') is [var all, var shared] ? (all, shared) : (power, "1");
            config.Add($"{type},{file}");
            // Physical attacks need one key-value block. The others get two with the same value,
            // one based on stat 2 and one on stat 3. For m both blocks have damage_type 2, while
            // for b the first has 1.
            Write(file, parts[0] == "p" ? "id,level,hero_id,count,key_0,value_0" : "id,level,hero_id,count,key_0,value_0,key_1,value_1", parts[0] == "p"
                ? [$"{firstId + i + 1},1,{hero},{hits},opt_type,3", ",,,,stat_id,2", ",,,,calculation,3", $",,,,value,{value}"]
                : [$"{firstId + i + 1},1,{hero},{hits},opt_type,3,opt_type,3", $",,,,damage_type,{(parts[0] == "m" ? 2 : 1)},damage_type,2", ",,,,stat_id,2,stat_id,3", ",,,,calculation,3,calculation,3", $",,,,value,{value},value,{value}"]);
        }
    }
}

// Writes a table with the texts and displayed numbers of a skill, one with its values under
// cluster_0, and a third for additional hits if it has any. Level builds the rows of the last two,
// so both share the same columns.
void WriteSkill(Skill skill, List<string> config)
{
    var file = $"Char_{skill.Hero}/skill_{skill.Id}";
    var (shown, rows, additionalRows) = (new List<string>(), new List<string>(), new List<string>());
    // The first character of the hero's attacks decides the kind of damage of the skills too.
    var kind = attacks[skill.Hero][0];
    // Block 0 holds the damage with its value per level, block 1 the status effect, and block 2
    // the second damage of heroes that aren't purely physical. The order must match the cells that
    // Level puts together.
    var columns = "level,cooldown,duration,count,key_0,value_0,up_key_0,up_value_0,key_1,value_1" + (kind == 'p' ? "" : ",key_2,value_2,up_key_2,up_value_2");
    for (var level = 1; level <= levels; level++)
    {
        // Level 1 has the plain Power. With 4.6 and 0.2, level 60 reaches 4.6 + 0.2 * 59 = 16.4.
        var power = skill.Power + skill.Growth * (level - 1);
        // Additional hits have no growth of their own but keep their ratio to the main damage.
        // With Power 2.8, Growth 0.12 and AdditionalPower 6.4, level 60 gives 6.4 * 9.88 / 2.8,
        // about 22.6. Power must not be 0.
        var additionalPower = skill.AdditionalPower * power / skill.Power;
        // Falls evenly to 80 % at the last level, rounded to tenths: 7 seconds become 5.6 at level
        // 60.
        var cooldown = Math.Round(skill.Cooldown * (1 - 0.2 * (level - 1) / (levels - 1)), 1);
        // Only level 1 names the skill. Later levels have the same ten cells, empty except for the
        // level. The integer division turns the ids 1, 4, 7 and 10 into Skill1 to Skill4, and an
        // id in between would share a slot with the one below it.
        var recordCells = level == 1
            ? $"{skill.Id},1,{skill.Hero},{skill.Name},{skill.Name}_describe,{skill.Icon},{skill.Icon}_legend,Skill{skill.Id / 3 + 1},{(skill.InAir ? "true" : "false")},{(skill.AdditionalId > 0 ? skill.AdditionalId : "")}"
            : $",{level},,,,,,,,";
        // Players see main and additional damage as one percentage: 2.8 and 6.4 are shown as 920.
        shown.Add($"{recordCells},skill_damage,skill_percent,#{(power + additionalPower) * 100:0}");
        shown.Add($",,,,,,,,,,skill_cooldown,skill_seconds,#{cooldown:0.#}");
        // Durations of a second or less are left out of the description, such as 0.7, but still
        // reach the value table below.
        if (skill.Duration > 1) shown.Add($",,,,,,,,,,skill_duration,skill_seconds,#{skill.Duration:0.#}");
        rows.AddRange(Level(level, $"{cooldown:0.#},{skill.Duration},{skill.Hits}", power, skill.Effect, kind));
        // Here the damage is divided among the hits, unlike in the main rows: 12 with 7 hits gives
        // 1.71 each at level 1. The two commas leave cooldown, duration and count empty.
        additionalRows.AddRange(Level(level, ",,", additionalPower / skill.AdditionalHits, skill.AdditionalEffect, kind));
    }
    config.Add($"SkillActive,{file}");
    Write(file, "id,level,hero_id,name,description,icon,icon_legend,active_type,can_in_air,child,attribute,detail,param_0", shown);
    Write($"cluster_0/{file}", columns, rows);
    // The additional rows are built for every skill but discarded when there is no id to name the
    // table.
    if (skill.AdditionalId > 0) Write($"Char_{skill.Hero}/part_{skill.AdditionalId}", columns, additionalRows);
}

// Returns the rows of one level of a skill. Those of the first level also contain what all levels have in common: the
// kinds of damage, and a status effect. That is written as its type, value and duration, or as key-value pairs.
static IEnumerable<string> Level(int level, string numbers, double power, string effect, char kind)
{
    // Purely magical heroes need damage_type here as well. For b, this block has no damage_type
    // and only the second one names it.
    string[] first = kind == 'm' ? ["opt_type,3", "stat_id,2", "calculation,3", "damage_type,2"] : ["opt_type,3", "stat_id,2", "calculation,3"];
    string[] magic = ["opt_type,3", "stat_id,3", "calculation,3", "damage_type,2"];
    // A comma marks an effect that is already in pairs. Otherwise the three numbers are matched
    // with their keys in order, so "30 0.16 0.14" becomes effect_type,30 then value,0.16 then
    // duration,0.14. Both forms start with opt_type,2.
    string[] effectPairs = effect == "" ? [] : effect.Contains(',') ? ["opt_type,2", .. effect.Split(' ')]
        : ["opt_type,2", .. effect.Split(' ').Zip(["effect_type", "value", "duration"], (value, key) => $"{key},{value}")];
    // Level 1 needs as many rows as its longest list of pairs; six for a poison effect, for
    // example. The magic list is never shorter than the first one, so it stands for both. Later
    // levels only have a new value and fit in one row.
    var count = level > 1 ? 1 : Math.Max(effectPairs.Length, kind == 'p' ? first.Length : magic.Length);
    for (var line = 0; line < count; line++)
    {
        // The value belongs to the first row of a level. A lone comma stands for two empty cells,
        // here and in At, which keeps the columns aligned.
        var levelValue = line == 0 ? $"value,{power:0.##}" : ",";
        yield return $"{(line == 0 ? $"{level},{numbers}" : ",,,")},{At(first)},{levelValue},{At(effectPairs)}{(kind == 'p' ? "" : $",{At(magic)},{levelValue}")}";

        string At(string[] pairs) => level == 1 && line < pairs.Length ? pairs[line] : ",";
    }
}

// Writes the single table of a passive skill, in which each bonus has a block of four columns,
// followed by one block for the effect if there is one.
void WritePassive(Passive passive, List<string> config)
{
    var file = $"Char_{passive.Hero}/passive_{passive.Id}";
    var options = passive.Options.Select(option => Option.Read(option, stats, skillStats)).ToList();
    // A passive skill can have only one effect block: if Hits is set, TriggeredEffect is ignored.
    // The pairs added here are the same for all effects of that sort, so the lists above omit
    // them.
    var effectPairs = passive.Hits != "" ? $"{passive.Hits} affect_type,1".Split(' ')
        : passive.TriggeredEffect != "" ? $"opt_type,2 is_auto_using,0 {passive.TriggeredEffect}".Split(' ') : [];
    // The duration column exists only in tables that need it. The header, the record cells and the
    // empty cells of continuation rows all depend on this flag and must change together.
    var hasDuration = passive.Duration > 0;
    var rows = new List<string>();
    for (var level = 1; level <= levels; level++)
    {
        var recordCells = $"{(level == 1 ? $"{passive.Id},1,{passive.Hero},{passive.Name},{passive.Name}_describe" : $",{level},,,")},{FormatOptional(passive.Cooldown)},{FormatOptional(passive.Chance)}{(hasDuration ? $",{passive.Duration}" : "")}";
        for (var line = 0; line < (level == 1 ? Math.Max(5, effectPairs.Length) : options.Count); line++)
        {
            var shown = line < options.Count ? DescribeBonus(options[line], level) : ",,";
            // In each block the first two cells hold the fixed pair of this line, at level 1 only,
            // and the last two the value of the level, on the first line only.
            var keys = options.Select(option => $"{(level == 1 ? option.Key(line) : ",")},{(line == 0 ? $"value,{option.At(level):0.####}" : ",")}");
            // Continuation rows start with seven empty cells, or eight with a duration, to match
            // recordCells.
            rows.Add($"{(line == 0 ? recordCells : hasDuration ? ",,,,,,," : ",,,,,,")},{shown},{string.Join(',', keys)}{(effectPairs.Length == 0 ? "" : "," + (level == 1 && line < effectPairs.Length ? effectPairs[line] : ","))}");
        }
    }
    config.Add($"SkillPassive,{file}");
    // The effect takes the number after the last bonus: with two bonuses it is key_2 and value_2.
    // It has no up columns, since effects don't change with the level.
    Write(file, $"id,level,hero_id,name,description,cooldown,chance,{(hasDuration ? "duration," : "")}attribute,detail,param_0"
        + string.Concat(options.Select((_, i) => $",key_{i},value_{i},up_key_{i},up_value_{i}")) + (effectPairs.Length == 0 ? "" : $",key_{options.Count},value_{options.Count}"), rows);

    // Zero means not set and leaves the cell empty. Negative values, such as a cooldown change of
    // -1, are kept.
    static string FormatOptional(double value) => value == 0 ? "" : $"{value:0.##}";
}

// Returns the three cells attribute, detail and param_0. CoolDown and CriticalRate are fractions
// even without a percent sign in the list, so 0.02 is shown as 2 percent. Other bonuses without
// the sign appear as they are, in seconds for Duration.
string DescribeBonus(Option option, int level) => option.IsPercentage || option.Stat is "CoolDown" or "CriticalRate"
    ? $"{textKeys[option.Stat]},skill_more_percent,#{option.At(level) * 100:0.#}"
    : $"{textKeys[option.Stat]},{(option.Stat == "Duration" ? "skill_more_seconds" : "skill_more")},#{option.At(level):0.##}";

// Replaces an existing table but doesn't create folders, so those of a new hero, including the one
// under cluster_0, must exist beforehand.
static void Write(string name, string columns, IEnumerable<string> rows) =>
    File.WriteAllLines(Path.Combine(Folder(), name + ".csv"), rows.Prepend(columns));

// The compiler fills in the path of this source as the default argument, so the tables land beside
// it whatever the working directory is. Callers must not pass an argument.
static string Folder([CallerFilePath] string path = "") => Path.GetDirectoryName(path)!;

/// <summary>
/// An active skill as listed above. Hero is an index in attacks, Id also determines the slot, and
/// Name and Icon are the stems of further text and icon keys.
/// </summary>
sealed record Skill(int Hero, int Id, string Name, string Icon, double Cooldown, double Duration, int Hits, double Power, double Growth)
{
    /// <summary>
    /// Status effect of the main hits, either as type, value and duration separated by spaces, or
    /// as key,value pairs separated by spaces. Empty for none.
    /// </summary>
    public string Effect { get; init; } = "";

    /// <summary>Id of additional hits with their own damage; 0 for none.</summary>
    public int AdditionalId { get; init; }

    /// <summary>
    /// Total damage of the additional hits at the first level. It grows in proportion to Power and
    /// counts towards the displayed damage.
    /// </summary>
    public double AdditionalPower { get; init; }

    /// <summary>Number of hits among which <see cref="AdditionalPower"/> is divided.</summary>
    public int AdditionalHits { get; init; } = 1;

    /// <summary>
    /// Status effect of the additional hits, in the same two forms as Effect. It has no influence
    /// without an AdditionalId.
    /// </summary>
    public string AdditionalEffect { get; init; } = "";

    /// <summary>
    /// Whether the can_in_air column says true. WriteSkill spells the word out because a formatted
    /// bool would be capitalized.
    /// </summary>
    public bool InAir { get; init; }
}

/// <summary>
/// A passive skill as listed above. Options holds the bonuses as text, which WritePassive parses
/// with Option.Read. The order of the bonuses determines the numbers of their columns.
/// </summary>
sealed record Passive(int Hero, int Id, string Name, params string[] Options)
{
    /// <summary>Seconds by which the cooldown of a skill changes when the condition of the passive skill is met, such as a kill.</summary>
    public double Cooldown { get; init; }

    /// <summary>Probability that the passive skill takes effect; 0 for always.</summary>
    public double Chance { get; init; }

    /// <summary>Seconds by which an effect of the skill is extended.</summary>
    public double Duration { get; init; }

    /// <summary>Additional effect of all hits by a skill, as key-value pairs.</summary>
    public string Hits { get; init; } = "";

    /// <summary>Effect that is triggered when the condition of the passive skill is met, as key-value pairs.</summary>
    public string TriggeredEffect { get; init; } = "";
}

/// <summary>
/// One parsed bonus. Skill is the id of the skill it concerns, or -1 for a bonus that isn't tied to
/// one, and StatId is a number from the list that fits the stat.
/// </summary>
sealed record Option(string Stat, int StatId, int Skill, bool IsPercentage, bool IsForHits, double First, double Step)
{
    /// <summary>
    /// Last level at which a bonus grows by its full step.
    /// </summary>
    private const int FastLevels = 5;

    /// <summary>
    /// Parses "target first step", where the target is a stat, optionally with a skill id and colon
    /// before it and a % or ! after it. For example, "4:CriticalRate! 0.2 0.016" gives skill 4,
    /// stat 8 and IsForHits.
    /// </summary>
    public static Option Read(string text, string[] stats, string[] skillStats)
    {
        var words = text.Split(' ');
        var (isPercentage, isForHits, name) = (words[0].Contains('%'), words[0].Contains('!'), words[0].TrimEnd('%', '!'));
        var skill = name.Split(':') is [var id, var stat] ? (Id: int.Parse(id), Stat: stat) : (Id: -1, Stat: name);
        // A skill's own stats are numbered by skillStats. With an exclamation mark the stat is one
        // of the hero's despite the skill id, so stats applies. CoolDown is in neither list and
        // has a fixed number. A misspelled stat yields -1 rather than an error here.
        var number = skill.Id >= 0 && !isForHits ? Array.IndexOf(skillStats, skill.Stat) : skill.Stat == "CoolDown" ? 21 : Array.IndexOf(stats, skill.Stat);
        return new Option(skill.Stat, number, skill.Id, isPercentage, isForHits, double.Parse(words[1]), double.Parse(words[2]));
    }

    /// <summary>
    /// Grows by the full step up to level 5 and by 30 % of it afterwards. With 0.04 and 0.03, level
    /// 5 gives 0.16 and level 60 gives 0.16 + 0.009 * 55 = 0.655. A step of 0 keeps the bonus
    /// constant.
    /// </summary>
    public double At(int level) => First + Step * (Math.Min(level, FastLevels) - 1) + Step * 0.3 * Math.Max(0, level - FastLevels);

    /// <summary>Returns the key-value pair of a row that is the same at all levels.</summary>
    public string Key(int line) => line switch
    {
        0 => $"opt_type,{(IsForHits ? 4 : 1)}",
        1 => $"stat_id,{StatId}",
        2 => $"calculation,{(IsPercentage ? 2 : 1)}",
        3 when Skill >= 0 => "affect_type,1",
        4 when Skill >= 0 => $"affect_id,{Skill}",
        _ => ",",
    };
}
