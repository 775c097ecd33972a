#!/usr/bin/env dotnet
// The numbers of what players earn, own and grow, and ninety days played by them.
//   dotnet economy.cs               plays a casual, a keen and a paying player and prints their days
//   dotnet economy.cs write         writes the sheets that hold them
// A grade is a rarity, 1 Common to 6 Ultimate. A place is a stage's number in the order they are won, 1 to 180.
using System.Globalization;
using System.Runtime.CompilerServices;

// Keeps the balance numbers of a game in one place and either writes them out as CSV sheets or
// tries them on simulated players. Rules holds tables and pure formulas; Sheets turns them into
// rows, and Report plays ninety days for several habits and prints the result. A Player owns
// Heroes, who wear Pieces, and Play moves all that state forward by one day. Writing runs the
// simulation too, because the campaign sheet takes its expected level and power from
// Report.Expected. The invariant culture has to be set before all else, since decimals are parsed
// and put into comma-separated cells with a point.
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
if (args is ["write"]) Sheets.Write();
else Report.Print();

/// <summary>Every number that matters. Sheets and simulation both come from here.</summary>
static class Rules
{
    /// <summary>
    /// In the tables below that are looked up by grade, index 0 is a filler, so that a grade from 1
    /// to 6 serves directly as the index.
    /// </summary>
    public const int Levels = 60, Places = 180, BaseCap = 20, LevelsPerStar = 2, FuseLevel = 1;

    // Gear. Each grade is worth 1.6 times the one before, each level a twenty-fifth of the piece.
    public static readonly double[] Strength = [0, 10, 18, 30, 48, 75, 110];
    /// <summary>
    /// Growth is linear on the base value and doesn't compound: a piece at level 20 has 1 + 0.04 *
    /// 20 = 1.8 times what it had at level 0.
    /// </summary>
    public const double PerLevel = 0.04;
    /// <summary>
    /// Share is how much of the stat one point of Strength gives: a Helm of grade 3 has 6 * 30 =
    /// 180 Health. The position is the slot number that Piece.Slot holds and, plus one, the id in
    /// the sheets. Hero reads slots 2 and 5 by number, so the order must stay.
    /// </summary>
    public static readonly (string Slot, string Stat, double Share)[] Main =
    [
        ("Weapon", "PhysicalDamage", 1), ("Helm", "Health", 6), ("Armor", "PhysicalDefense", 0.4), ("Boots", "MagicResistance", 0.4),
        ("Capes", "Health", 4.5), ("Amulet", "CriticalRate", 0.001), ("Rings", "PhysicalDamage", 0.5),
    ];
    /// <summary>
    /// How many options and sockets a piece is counted with in the simulation, and the highest star
    /// it can reach, each by grade.
    /// </summary>
    public static readonly int[] Options = [0, 0, 1, 2, 3, 4, 4], Sockets = [0, 0, 1, 1, 2, 2, 3], Stars = [0, 0, 0, 2, 4, 6, 8];

    // A piece of the same grade is one level, a crystal of the same grade half of one.
    public static readonly int[] CrystalExp = [0, 10, 30, 90, 270, 800, 2400];
    public static int PieceExp(int grade) => 2 * CrystalExp[grade];
    /// <summary>
    /// The same for each level of a piece. Grade 3 needs 180, which is two crystals of grade 3 (90
    /// each) or six of grade 2 (30 each).
    /// </summary>
    public static int LevelExp(int grade) => PieceExp(grade);
    /// <summary>
    /// Gold for one material, by the grade of the piece that eats it and not by that of the
    /// material. Small materials therefore cost more: a level of grade 3 is 2 * 500 gold with its
    /// own crystals, but 6 * 500 with those of grade 2.
    /// </summary>
    public static readonly int[] MaterialGold = [0, 40, 150, 500, 1500, 4000, 10000];

    // Stars: stones for the step itself, half as many for each of the two steps before the next one.
    public static readonly int[] StarStones = [0, 0, 0, 4, 8, 16, 28], StarScrap = [0, 0, 0, 10, 20, 30, 50], StarFineScrap = [0, 0, 0, 0, 0, 2, 4], StarGold = [0, 0, 0, 4000, 9000, 20000, 45000];
    /// <summary>
    /// Stars 4 and 8 take a second piece of the same grade and slot. Callers start at star 1, as 0
    /// would count as a multiple of four too.
    /// </summary>
    public static int StarCopies(int star) => star % 4 == 0 ? 1 : 0;
    /// <summary>
    /// Star 0 is a case of its own because the formula starts from star + 1, which makes the first
    /// star count double. Grade 4 with four stars: (0.01 + 0.005) * 5 = 0.075.
    /// </summary>
    public static double AwakenValue(int grade, int star) => star == 0 ? 0 : (0.01 + 0.005 * (grade - 3)) * (star + 1);

    public static readonly int[] RuneCombine = [0, 300, 900, 2700, 8000, 24000, 0], RuneRemove = [0, 100, 300, 900, 2500, 7000, 20000];
    // Taken apart, a piece gives gold and scrap: plain up to Epic, fine from Unique on.
    public static readonly int[] Scrap = [0, 2, 5, 15, 2, 6, 20], PieceGold = [0, 50, 200, 800, 3000, 10000, 30000];
    public static bool IsFine(int grade) => grade > 3;
    /// <summary>
    /// What the simulation gives for a point of Strength. The same weights stand as text in
    /// Sheets.Runes (0.2 and 1.8) and Sheets.OptionStats (0.2 and 1.6), so a change has to be made
    /// in both places.
    /// </summary>
    public const double RuneAttack = 0.2, RuneHealth = 1.8, OptionAttack = 0.2, OptionHealth = 1.6;

    // Heroes.
    public static int HeroExp(int level) => Round(60 + 40 * (level - 1) + 2 * Math.Pow(level - 1, 3), 10);
    /// <summary>
    /// The price of going on from this level, so it starts with level 0. At level 10 and weight 1:
    /// 100 + 300 + 250 = 650. The weights are 1 for normal skills, 1.5 for passive ones and 2.5 for
    /// the ultimate, both in Sheets.Write and in Player.Steps.
    /// </summary>
    public static int SkillGold(int level, double weight) => Round(weight * (100 + 30 * level + 0.25 * Math.Pow(level, 3)), 10);
    /// <summary>
    /// The price of reaching this level, so it starts with level 1, unlike SkillGold. The last term
    /// is an integer division and adds nothing below level 5; level 10 takes 4 + 20 + 5 = 29.
    /// </summary>
    public static int RaiseSouls(int level) => 4 + 2 * level + level * level / 20;
    public static int RaiseGold(int level) => 100 + 60 * level + 4 * level * level;
    /// <summary>
    /// Bonus is what each level adds. Hero reads entries 0, 1 and 3 by position and Player.Steps
    /// leaves out entry 2, so the order matters.
    /// </summary>
    public static readonly (string Stat, double Bonus)[] Raises =
        [("PhysicalDamage", 1.2), ("Health", 16), ("MagicalDamage", 1.2), ("PhysicalDefense", 0.5), ("MagicResistance", 0.45)];
    /// <summary>
    /// Passive skills start with a first share and grow by a fixed one: level 11 gives 0.04 + 10 *
    /// 0.01 = 0.14. SkillGrowth counts for each level of the average above 1 in Hero.Skill.
    /// </summary>
    public const double PassiveFirst = 0.04, PassiveGrowth = 0.01, SkillGrowth = 0.0435;

    // Stages, in the order in which they open: three maps of ten, three times, then the next world.
    public static int World(int place) => (place - 1) / 90 + 1;
    /// <summary>
    /// Runs from 1 to 3 and starts again in the next world: places 1 to 30 give 1, 31 to 60 give 2,
    /// 61 to 90 give 3 and 91 gives 1 again.
    /// </summary>
    public static int Difficulty(int place) => (place - 1) / 30 % 3 + 1;
    /// <summary>
    /// Maps are numbered on through the worlds, 1 to 3 and 4 to 6, and come back in each
    /// difficulty: place 45 is (44 % 30) / 10 = 1 step after map 1, so map 2.
    /// </summary>
    public static int Map(int place) => World(place) * 3 - 2 + (place - 1) % 30 / 10;
    public static int Stage(int place) => (place - 1) % 10 + 1;
    /// <summary>
    /// World, difficulty, two digits of map and two of stage: place 45 is 120205.
    /// </summary>
    public static int Id(int place) => World(place) * 100000 + Difficulty(place) * 10000 + Map(place) * 100 + Stage(place);
    /// <summary>The first stages of a difficulty are a little easier than the last of the one before.</summary>
    public static int Weight(int place) => (place - 1) % 30 + 1 + 25 * (Difficulty(place) - 1) + 75 * (World(place) - 1);
    public static bool IsBoss(int place) => place % 10 == 0;
    /// <summary>
    /// Five, seven or nine by difficulty, and two more for a boss. Experience of the account
    /// follows from it at four for each point.
    /// </summary>
    public static int Stamina(int place) => 3 + 2 * Difficulty(place) + (IsBoss(place) ? 2 : 0);
    public static int WinGold(int place) => Round(60 + 22 * Math.Pow(Weight(place), 1.15), 5);
    public static int WinHeroExp(int place) => Round(40 + 20 * Weight(place), 5);
    public static int WinAccountExp(int place) => 4 * Stamina(place);
    /// <summary>
    /// Goes by weight and not by place, since weight falls back a little where a difficulty begins.
    /// Weight ends at 30 + 50 + 75 = 155, so grade 6 comes from places 176 to 180.
    /// </summary>
    public static int Grade(int place) => Weight(place) switch { <= 10 => 1, <= 30 => 2, <= 80 => 3, <= 125 => 4, <= 150 => 5, _ => 6 };
    /// <summary>What a stage is won again for: souls, crystals, stones or fragments of gear, by its place in the map.</summary>
    public static (string Type, int Id, int Value) Speciality(int place) => (place % 10) switch
    {
        1 or 4 or 7 => ("Money", 16, 4 + Weight(place) / 8),
        2 or 5 or 8 => ("EnhanceCrystal", Grade(place), 2),
        0 => ("RandomFragment", Grade(place), 2),
        _ => Weight(place) <= 30 ? ("Money", 21, 3) : ("Money", 20, 1 + Weight(place) / 50),
    };
    public static int FirstGems(int place) => (IsBoss(place) ? 30 : 8) + 2 * Difficulty(place);
    /// <summary>
    /// Gold for one step of training, 1 to 6. Player.Play counts 720 steps to the hour.
    /// </summary>
    public static int IdleGold(int place) => 1 + Weight(place) / 30;
    public static int IdleExp(int place) => 1 + Weight(place) / 30;
    // How many Walkers the plan of the campaign gives each stage's enemies for, by chapter; the last is a boss.
    private static readonly int[][] Dangers =
    [
        [14, 17, 20, 16, 23, 19, 21, 23, 27, 32], [20, 25, 21, 26, 30, 27, 21, 30, 35, 42], [22, 26, 31, 25, 36, 29, 33, 36, 42, 50],
        [28, 34, 29, 36, 41, 38, 29, 41, 49, 58], [29, 35, 41, 34, 47, 39, 43, 47, 55, 66], [36, 44, 37, 46, 53, 48, 37, 53, 62, 75],
    ];
    /// <summary>
    /// Difficulty makes the same stage 1, 1.15 or 1.3 times as dangerous: place 45 is map 2, stage
    /// 5, so 30 * 1.15 = 34.5.
    /// </summary>
    public static double Danger(int place) => Dangers[Map(place) - 1][Stage(place) - 1] * (0.85 + 0.15 * Difficulty(place));
    /// <summary>What the automatic fighter loses to as much as a Walker, beside one who is as strong as he. Measured in battle.</summary>
    public const double LossByDanger = 0.015;
    public const int AwakenFrom = 40;
    /// <summary>
    /// Each is a share of the enemy's value at level 1, added once for every level above that.
    /// Player.Loss therefore passes the level minus one.
    /// </summary>
    public const double EnemyHealthGrowth = 0.08, EnemyAttackGrowth = 0.25, EnemyDefenceGrowth = 0.02;
    /// <summary>How strong the enemies are: by place, and between two places in a straight line. Played by campaign/play.cs.</summary>
    public static readonly (int Place, int Level)[] Enemies =
        [(1, 1), (5, 4), (10, 10), (20, 20), (30, 26), (40, 44), (60, 60), (75, 78), (90, 96), (120, 133), (150, 185), (180, 247)];
    /// <summary>The same for bosses, who come alone.</summary>
    public static readonly (int Place, int Level)[] Bosses =
        [(1, 1), (10, 17), (20, 50), (30, 67), (40, 84), (60, 108), (90, 161), (120, 223), (150, 311), (180, 416)];
    /// <summary>Nobody sees it. It isn't the level of a hero: he has gear as well.</summary>
    public static int EnemyLevel(int place)
    {
        // Every tenth stage goes by the table of bosses. Both tables must be sorted by place and
        // reach to place 180, or the search below finds no upper end.
        var known = Stage(place) == 10 ? Bosses : Enemies;
        // The first entry at or after the place is the upper end. At least 1, because place 1
        // matches entry 0, which has none before it.
        var i = Math.Max(1, Array.FindIndex(known, one => one.Place >= place));
        var (from, to) = (known[i - 1], known[i]);
        // Place 15 lies halfway between (10, 10) and (20, 20), which makes 15. It is a fifth
        // stage, so 15 * 0.94 = 14.1 is then rounded to 14. The cast keeps the division from being
        // done in integers.
        var level = from.Level + (double)(to.Level - from.Level) * (place - from.Place) / (to.Place - from.Place);
        // Where elites or many at once come, each may be a little weaker.
        return (int)Math.Round(level * Stage(place) switch { 5 => 0.94, 9 => 0.92, _ => 1 });
    }

    // Chests: what a draw is, by grade, in per cent.
    public static readonly double[][] Odds =
    [
        [0, 60, 31, 8, 1, 0, 0], // for a common key
        [0, 0, 0, 80, 16.8, 2.8, 0.4], // for a golden key
    ];
    /// <summary>
    /// DrawGems goes by chest, common and golden. HeroGems goes by the number of heroes already
    /// owned: the fourth costs entry 3, 900 gems.
    /// </summary>
    public static readonly int[] DrawGems = [30, 200], HeroGems = [0, 0, 0, 900, 900, 1800, 1800, 3600];
    public static readonly int[] Fragments = [0, 10, 20, 30, 50, 80, 120];

    /// <summary>
    /// To the nearest multiple of a number that mustn't be 0. A tie goes to the even multiple, as
    /// Math.Round does: 25 to tens becomes 20.
    /// </summary>
    public static int Round(double value, int to) => (int)Math.Round(value / to) * to;
}

/// <summary>Writes the numbers above in the columns that the content has. What a sheet here doesn't hold stays as it is there.</summary>
static class Sheets
{
    /// <summary>
    /// Each is a stat and its value for a point of Strength. The position plus one is the option's
    /// id and also the column in OptionRates, so a new stat needs a rate in each of those lines.
    /// </summary>
    private static readonly string[] OptionStats =
    [
        "PhysicalDamage 0.2", "MagicalDamage 0.2", "Health 1.6", "PhysicalDefense 0.15", "MagicResistance 0.15", "CriticalRate 0.0005",
        "CriticalDamage 0.002", "LifeSteal 0.0002", "ArmorPenetration 0.0008", "AttackSpeed 0.0006", "CoolDown 0.0005", "BonusGold 0.0015",
    ];

    /// <summary>
    /// Name, stat and value for a point of Strength. The position plus one ends the rune's id, so
    /// that 2003 is the third kind in grade 2. The chests count on twelve kinds, so a new one has
    /// to be added to their range as well.
    /// </summary>
    private static readonly string[] Runes =
    [
        "attack PhysicalDamage 0.2", "magic MagicalDamage 0.2", "health Health 1.8", "armor PhysicalDefense 0.15", "will MagicResistance 0.15", "critical CriticalRate 0.0006",
        "fury CriticalDamage 0.003", "piercing ArmorPenetration 0.001", "swiftness AttackSpeed 0.0008", "time CoolDown 0.0006", "blood LifeSteal 0.0002", "luck BonusGold 0.002",
    ];

    // How often each of these is drawn, by the type of the piece.
    private static readonly string[] OptionRates =
    [
        "10 10 2 0 0 8 8 3 6 6 4 1", "3 3 10 6 6 2 2 0 0 0 5 2", "2 2 10 10 8 0 0 2 0 0 0 2", "2 2 8 6 8 2 0 0 0 6 4 4",
        "4 4 8 6 6 2 2 2 0 2 4 2", "6 6 3 0 0 8 8 3 6 2 6 2", "10 10 3 0 0 8 8 3 4 4 2 4",
    ];

    // Shares of new gear with so many options and sockets, by grade.
    private static readonly string[] OptionCounts = ["0:1", "0:20 1:80", "1:20 2:80", "2:25 3:75", "3:25 4:75", "4:1"];
    /// <summary>
    /// One entry for each grade from 1 on, with pairs of a number and its weight.
    /// </summary>
    private static readonly string[] SocketCounts = ["0:1", "0:30 1:70", "1:1", "1:25 2:75", "2:80 3:20", "2:20 3:80"];

    private static readonly string[] AwakenStats = ["PhysicalDamage", "Health", "PhysicalDefense", "CriticalDamage", "CoolDown", "MagicalDamage"];

    // What things are worth in gems, to tell how good a pack is. A dollar buys ninety.
    private static readonly Dictionary<string, double> Worth = new()
    {
        ["Money 0"] = 0.0013, ["Money 1"] = 1, ["Money 3"] = 0.65, ["Money 4"] = 30, ["Money 5"] = 200, ["Money 16"] = 0.6, ["Money 20"] = 4, ["Money 21"] = 0.5,
        ["Money 22"] = 8, ["Money 101"] = 5, ["EnhanceCrystal 3"] = 2.5, ["EnhanceCrystal 4"] = 5, ["EnhanceCrystal 5"] = 11, ["EnhanceCrystal 6"] = 25,
        ["RandomItem 13"] = 100, ["RandomItem 14"] = 350, ["RandomItem 33"] = 50, ["RandomItem 34"] = 180, ["ItemSelect 4"] = 700, ["ItemSelect 5"] = 3000,
    };

    /// <summary>Who calls from the vault, in the order of the chests.</summary>
    private static readonly (string Name, int Hero)[] Callers = [("RUZIRO", 3), ("ZEZOZIR", 4), ("RAREDU", 5)];

    // Id, price (0 free, -1 a video), how many a day or week, for whom if not for everybody, and what is in it.
    private static readonly string[] DailyBundles =
    [
        "200 0 1 Money 0 1000, Money 3 10", "201 -1 2 Money 1 10, Money 4 1", "202 0.99 1 Money 1 120, Money 5 1, Money 3 60", "203 4.99 1 Money 1 600, Money 5 4, Money 4 10",
    ];
    /// <summary>
    /// The third word may name a group of users after a colon: "2:PayUser" means two a week for
    /// these. Offers splits it into two columns.
    /// </summary>
    private static readonly string[] WeeklyBundles =
    [
        "300 0 1 Money 1 30, Money 4 3", "301 9.99 2 Money 5 15, Money 4 30", "302 19.99 1 Money 1 1500, ItemSelect 4 2, EnhanceCrystal 5 150, Money 20 300",
        "303 1.99 1:FreeUser Money 1 240, Money 5 2, RandomItem 13 1", "304 4.99 2:PayUser Money 1 600, Money 101 40, RandomItem 34 2",
    ];
    /// <summary>
    /// Id, name, price, how many a day, and what is in it. There is one word more here than in the
    /// other bundles, so Write splits these itself instead of calling Offers.
    /// </summary>
    private static readonly string[] Bundles =
    [
        "100 smith 4.99 1 EnhanceCrystal 4 120, Money 20 100, Money 0 300000", "101 keeper 9.99 1 Money 5 8, Money 4 20, Money 1 300",
        "102 runes 4.99 1 RandomItem 34 4, RandomItem 33 6", "103 road 1.99 3 Money 3 240, Money 101 30, Money 0 60000",
    ];

    /// <summary>
    /// The compiler fills in the path of this source, so the sheets land in the folders beside it
    /// whatever the working directory is. Those folders have to exist already.
    /// </summary>
    public static void Write([CallerFilePath] string here = "")
    {
        var grades = Enumerable.Range(1, 6).ToList();

        // A new piece has 0.9 to 1.1 of its value, the same spread as in Player.New. A Weapon of
        // grade 3 gets 27~33 and 1.2 for each level. It repeats them in the three magic columns,
        // which other slots leave empty.
        Sheet("item/main_opt", "id,rarity,stat_id,calculation,value,up_value,min_value_magic,max_value_magic,up_value_magic",
            from main in Rules.Main.Index()
            from grade in grades
            let value = main.Item.Share * Rules.Strength[grade]
            let range = $"{0.9 * value:0.####},{1.1 * value:0.####}"
            select $"{main.Index + 1},{grade},{main.Item.Stat},Raw,{range.Replace(',', '~')},{Rules.PerLevel * value:0.####},{(main.Index == 0 ? $"{range},{Rules.PerLevel * value:0.####}" : ",,")}");
        // Options have the same spread but no growth by level: Health at grade 3 is 1.6 * 30 = 48,
        // written as 43.2~52.8.
        Sheet("item/sub_opt", "id,rarity,stat_id,calculation,value",
            from stat in OptionStats.Index()
            from grade in grades
            let value = double.Parse(stat.Item.Split(' ')[1]) * Rules.Strength[grade]
            select $"{stat.Index + 1},{grade},{stat.Item.Split(' ')[0]},Raw,{0.9 * value:0.####}~{1.1 * value:0.####}");
        // The same option comes twice only by chance, and life and penetration only on good gear.
        Sheet("item/sub_opt_rate", "item_type,id,rate_0,rate_1,rarity",
            from slot in OptionRates.Index()
            from rate in slot.Item.Split(' ').Select(double.Parse).Index()
            where rate.Item > 0
            select $"{slot.Index + 1},{rate.Index + 1},{rate.Item},{rate.Item / 5:0.#},{(rate.Index is 7 or 8 ? 3 : 1)}");
        Sheet("item/opt_rate", "rarity,number,rate", Counts(OptionCounts));
        Sheet("item/socket_rate", "rarity,number,rate", Counts(SocketCounts));
        Sheet("item/item_enhance", "rarity,exp,exp_need,money_type,money_value",
            from grade in grades select $"{grade},{Rules.PieceExp(grade)},{Rules.LevelExp(grade)},Gold,{Rules.MaterialGold[grade]}");
        Sheet("item/item_fuse_material", "id,level", [$"1,{Rules.FuseLevel}"]);
        // Its number says grade and kind, so that the next grade is a thousand more.
        Sheet("item/rune", "id,rarity,name,description,icon,res_type,res_id,res_value,key_0,value_0",
            from rune in Runes.Select(line => line.Split(' ')).Index()
            from grade in grades
            let own = $"{grade * 1000 + rune.Index + 1},{grade},rune_{rune.Item[0]},rune_{rune.Item[0]}_describe,rune_{rune.Item[0]}_{grade},Money,0,{Rules.RuneRemove[grade]}"
            from row in new[] { $"{own},stat_id,{rune.Item[1]}", $",,,,,,,,value,{double.Parse(rune.Item[2]) * Rules.Strength[grade]:0.####}" }
            select row);
        Sheet("item/rune_price", "rarity,combine_money_type,combine_money_value,remove_money_type,remove_money_value",
            from grade in grades select $"{grade},Gold,{Rules.RuneCombine[grade]},Gold,{Rules.RuneRemove[grade]}");
        Sheet("item/awaken_data", "rarity,max_star,level_add,first_pre_up,second_pre_up,percent_return,res_type_0,res_id_0,res_value_0,res_type_1,res_id_1,res_value_1",
            from grade in grades
            select $"{grade},{Rules.Stars[grade]},{Rules.LevelsPerStar},0.25,0.25,0.8,Money,0,{Rules.PieceGold[grade]},Money,{(Rules.IsFine(grade) ? 22 : 21)},{Rules.Scrap[grade]}");
        // Costs grow in step with the star: star 2 of grade 5 takes 32 stones and 40000 gold, then
        // 16 stones and 60 scrap for the first step between. The second step takes fine scrap
        // above grade 4 and a quarter of the gold up to there. Grades without stars give no row.
        Sheet("item/awaken_steps", "rarity,star,copy_number,money_type_0,money_value_0,money_type_1,money_value_1,first_money_type_0,first_money_value_0,first_money_type_1,first_money_value_1,second_money_type,second_money_value",
            from grade in grades
            from star in Enumerable.Range(1, Rules.Stars[grade])
            let second = grade > 4 ? $"22,{Rules.StarFineScrap[grade] * star}" : $"0,{Rules.StarGold[grade] / 4 * star}"
            select $"{grade},{star},{Rules.StarCopies(star)},20,{Rules.StarStones[grade] * star},0,{Rules.StarGold[grade] * star},20,{Rules.StarStones[grade] * star / 2},21,{Rules.StarScrap[grade] * star},{second}");
        // Each stat takes two rows. The second leaves the id empty and goes on with the next key
        // of the same stat.
        Sheet("item/awaken_opt", "id,key_0,value_0",
            from stat in AwakenStats.Index()
            from row in new[] { $"{stat.Index + 1},stat_id,{stat.Item}", ",calculation,PercentAdd" }
            select row);
        // The eight columns are the same for all grades, and stars beyond a grade's limit stay
        // blank. CoolDown gets three tenths of the value: 0.0225 instead of 0.075 for grade 4 with
        // four stars.
        Sheet("item/awaken_value", "id,rarity," + string.Join(',', Enumerable.Range(1, 8).Select(star => $"star_{star}")),
            from stat in AwakenStats.Index()
            from grade in grades
            where Rules.Stars[grade] > 0
            select $"{stat.Index + 1},{grade}," + string.Join(',', Enumerable.Range(1, 8)
                .Select(star => star > Rules.Stars[grade] ? "" : $"{Rules.AwakenValue(grade, star) * (stat.Item == "CoolDown" ? 0.3 : 1):0.####}")));
        // Prices here begin with grade 1 at index 0, hence grade - 1. A price of 0 leaves the
        // grade out, so that awakening has rows from grade 3 on.
        foreach (var (name, stone, prices) in new[] { ("opt", 80, new[] { 0, 1, 2, 4, 7, 10 }), ("awaken", 81, [0, 0, 2, 3, 5, 8]), ("value_item", 82, [0, 1, 2, 3, 5, 8]) })
            Sheet(name == "value_item" ? "item/reset_value_item_data" : $"item/reset_{name}_data", "rarity,money_type,money_value",
                from grade in grades where prices[grade - 1] > 0 select $"{grade},{stone},{prices[grade - 1]}");

        // Rows run from level 0 to 59, as each holds the price of leaving its level.
        foreach (var (name, weight) in new[] { ("NormalSkill", 1), ("PassiveSkill", 1.5), ("UltimateSkill", 2.5) })
            Sheet($"player/skill/common/{name}", "level,money_type,money_value", from level in Enumerable.Range(0, Rules.Levels) select $"{level},Gold,{Rules.SkillGold(level, weight)}");
        // Rows run from 1 to 60, as each holds the price of reaching its level. The bonus is the
        // whole sum up to there, rounded up: level 3 of 1.2 is written as 4.
        Sheet("player/statsUpgrade/upgrade_stat_data", "stat,level,bonus,money_type_0,money_value_0,money_type_1,money_value_1",
            from raise in Rules.Raises
            from level in Enumerable.Range(1, Rules.Levels)
            select $"{raise.Stat},{level},{Math.Ceiling(raise.Bonus * level)},SoulUpgrade,{Rules.RaiseSouls(level)},Gold,{Rules.RaiseGold(level)}");

        // Plays every life of the habits that don't pay, so this takes far longer than the sheets
        // above. A change to nearly any rule of play also moves the hero level and power written
        // below.
        var expected = Report.Expected();
        // The gold for a first win is three times the usual and comes on top of it. Player.Win
        // books both together as four times.
        Sheet("campaign/places", "stage_id,place,weight,stamina_cost,enemy_level,hero_level,power,gold,hero_exp,account_exp,res_type,res_id,res_value,fc_gold,fc_gem,training_gold,training_exp",
            from place in Enumerable.Range(1, Rules.Places)
            let special = Rules.Speciality(place)
            select $"{Rules.Id(place)},{place},{Rules.Weight(place)},{Rules.Stamina(place)},{Rules.EnemyLevel(place)},{expected[place].Level},{expected[place].Power},{Rules.WinGold(place)},{Rules.WinHeroExp(place)},{Rules.WinAccountExp(place)}"
                + $",{special.Type},{special.Id},{special.Value},{Rules.WinGold(place) * 3},{Rules.FirstGems(place)},{Rules.IdleGold(place)},{Rules.IdleExp(place)}");

        // Weapons, then all else that is worn, then runes; each for a common key and for a golden one. Then the heroes who call for a
        // while: all that comes are their own weapons, for half as much again, and for two keys.
        Sheet("shop_data/shop_gacha", "id,first_single_money_type,first_single_money_value,single_money_type,single_money_value,first_multi_money_type,first_multi_money_value,multi_money_type,multi_money_value,pack,pack_event,free_time,is_premium,is_affected_by_wish_list,ads_view_limit,event",
            (from id in Enumerable.Range(1, 6 + Callers.Length)
            let call = id > 6
            let golden = call ? 1 : (id + 1) % 2
            let keys = call ? 2 : 1
            let gems = Rules.DrawGems[golden] * (call ? 3 : 2) / 2
            select $"{id},{4 + golden},{keys},1,{gems},{4 + golden},{keys * 10},1,{gems * 9},{200 + id},{210 + id},{(golden > 0 ? 86400 : 28800)},{(golden > 0 ? "true" : "false")},{(id < 3 ? "true" : "false")},{golden},{(call ? $"EVENT_{Callers[id - 7].Name}_GACHA" : "")}")
            .Append("10,51,1,1,60,51,10,1,540,210,220,28800,false,false,0,EVENT_LUNAR_NEW_YEAR_GACHA"));
        // While luck is better, the good grades come twice as often.
        Sheet("item/cluster_0/rate_pack_gacha", "id,rarity,rate_rarity,group,rate_group,res_type,res_id,res_value,rate_item",
            (from luck in new[] { 1, 2 }
            from id in Enumerable.Range(1, 6 + Callers.Length)
            from grade in grades
            let rate = Rules.Odds[id > 6 ? 1 : (id + 1) % 2][grade] * (grade > 3 ? luck : 1)
            where rate > 0
            from thing in id switch
            {
                < 3 => Enumerable.Range(0, 8).Select(hero => $"Equipment,{1000 + hero * 10 + grade}"),
                < 5 => Enumerable.Range(2, 6).Select(type => $"Equipment,{type * 1000 + grade}"),
                > 6 => [$"Equipment,{1000 + Callers[id - 7].Hero * 10 + grade}"],
                _ => Enumerable.Range(1, 12).Select(kind => $"Rune,{grade * 1000 + kind}"),
            }
            select $"{190 + luck * 10 + id},{grade},{rate},1,1,{thing},1,1")
            // The chest of the new year's fair. Who takes what is free has about half of what the fair offers in the end.
            .Concat(from pack in new[] { 210, 220 }
                from thing in new[]
                {
                    "2,72,1,1,Money,52,2", "2,72,1,1,Money,53,2", "2,72,1,1,Money,54,2", "3,20,1,1,Money,51,1", "3,20,1,1,EnhanceCrystal,3,2", "3,20,1,1,Money,3,30",
                    $"4,{(pack == 220 ? 14 : 7)},1,1,Money,55,1", "5,1,1,1,Money,5,3",
                }
                select $"{pack},{thing},1"));
        // Milestones belong to chests 2, 4 and 6, the golden ones. The id stands in the first row
        // of each, and the rows below leave it empty.
        Sheet("shop_data/gacha_progress_data", "gacha_id,progress_milestone,res_type,res_id,res_value",
            from id in new[] { 2, 4, 6 }
            from step in new[] { "10,Money,5,1", "30,RandomItem,13,1", "60,ChestItem,4,1", "100,RandomItem,14,1", "150,Money,5,5", "200,RandomItem,15,1" }.Index()
            select $"{(step.Index == 0 ? id : "")},{step.Item}");
        // The last argument is the id just before the first offer, which makes offer 200
        // daily_bundle_1.
        Sheet("shop_data/shop_daily_bundle", "id,name,icon,price,android_package_name,vip_point,limit,profit,type_user,res_type,res_id,res_value", Offers(DailyBundles, "daily_bundle_", 199));
        Sheet("shop_data/shop_weekly_bundle", "id,name,icon,price,android_package_name,vip_point,limit,profit,type_user,res_type,res_id,res_value", Offers(WeeklyBundles, "weekly_bundle_", 299));
        // Splitting into at most five keeps the list of things whole, spaces included. The former
        // price is made to fit a sale of 50 per cent: 4.99 is rounded up to 5, doubled and lowered
        // to 9.99.
        Sheet("shop_data/shop_bundle", "id,name,description,icon,price,origin_price,android_package_name,vip_point,daily_limited,sale_of_percent,res_type,res_id,res_value",
            from bundle in Bundles
            let cell = bundle.Split(' ', 5)
            let name = $"bundle_{cell[1]}"
            let price = double.Parse(cell[2])
            from thing in cell[4].Split(", ").Index()
            let own = $"{cell[0]},{name},{name}_describe,{cell[1]},{price},{Math.Ceiling(price) * 2 - 0.01},{name},{Math.Ceiling(price) * 10},{cell[3]},50"
            select $"{(thing.Index == 0 ? own : ",,,,,,,,,")},{thing.Item.Replace(' ', ',')}");

        void Sheet(string name, string columns, IEnumerable<string> rows)
        {
            // Replaces the whole file. The rows are lazy queries, so they are worked out here,
            // while the file is being written.
            File.WriteAllLines(Path.Combine(Path.GetDirectoryName(here)!, name + ".csv"), rows.Prepend(columns));
        }
    }

    /// <summary>
    /// "0:30 1:70" for the second grade becomes the rows 2,0,30 and 2,1,70.
    /// </summary>
    private static IEnumerable<string> Counts(string[] grades) =>
        from grade in grades.Index()
        from count in grade.Item.Split(' ')
        select $"{grade.Index + 1},{count.Replace(':', ',')}";

    /// <summary>
    /// Gives one row for each thing in an offer. The first row carries the offer's own columns, and
    /// the others leave these empty.
    /// </summary>
    private static IEnumerable<string> Offers(string[] offers, string name, int before)
    {
        foreach (var offer in offers)
        {
            var cell = offer.Split(' ', 4);
            var (id, price, things) = (int.Parse(cell[0]), double.Parse(cell[1]), cell[3].Split(", "));
            var own = $"{name}{id - before}";
            // What is free or costs a video has no product in the store, and no profit or points
            // either.
            var product = price > 0 ? own : "";
            // Shown beside it: how much more it is than gems for the same money.
            var profit = price > 0 ? Rules.Round(100 * things.Sum(Value) / (90 * price) - 100, 10) : 0;
            foreach (var (i, thing) in things.Index())
                yield return $"{(i == 0 ? $"{id},{own},{own},{price},{product},{(price > 0 ? Math.Ceiling(price) * 10 : 0)},{cell[2].Split(':')[0]},{profit},{cell[2].Split(':').ElementAtOrDefault(1)}" : ",,,,,,,,")},{thing.Replace(' ', ',')}";
        }
    }

    /// <summary>
    /// "Money 5 4" is cut at the last space into the key "Money 5" and the number 4, so 200 * 4 =
    /// 800 gems. A thing in a priced offer that has no entry in Worth stops the writing with an
    /// exception. Offer 203 comes to 1700 gems against 90 * 4.99 = 449, shown as a profit of 280
    /// per cent.
    /// </summary>
    private static double Value(string thing) => Worth[thing[..thing.LastIndexOf(' ')]] * double.Parse(thing[(thing.LastIndexOf(' ') + 1)..]);
}

/// <summary>How somebody plays.</summary>
/// <param name="Fights">How many a day he has time for, after the first day.</param>
/// <param name="Sessions">How often he looks in, which is how often stamina and training are collected.</param>
/// <param name="Care">What he loses of what the automatic fighter loses.</param>
record Habit(string Name, int Fights, int FirstDay, int Sessions, int Videos, double Care, bool Pays);

/// <summary>
/// One piece of gear. Slot is an index into Rules.Main with 0 for the weapon, and quality is where
/// it was drawn within the spread, 0.9 to 1.1.
/// </summary>
sealed class Piece(int slot, int grade, double quality)
{
    public int Slot = slot, Grade = grade, Level, Star;
    public double Quality = quality;
    /// <summary>
    /// Each star lifts the limit by two levels, so that a piece with four stars can reach 28.
    /// </summary>
    public int Cap => Rules.BaseCap + Rules.LevelsPerStar * Star;
    /// <summary>
    /// In points of Strength, before the share of its slot: grade 3 at level 10 with quality 1 is
    /// 30 * 1.4 = 42. Hero multiplies it by the share.
    /// </summary>
    public double Main => Rules.Strength[Grade] * Quality * (1 + Rules.PerLevel * Level);
    /// <summary>
    /// Leaves out the level, so that Take can compare a new piece with one that has already been
    /// raised.
    /// </summary>
    public double Potential => Rules.Strength[Grade] * Quality;
}

sealed class Hero
{
    public int Level = 1;
    /// <summary>
    /// What is left towards the next level, not the sum of all he has learned.
    /// </summary>
    public double Exp;
    /// <summary>
    /// Skills 0 to 2 are normal, 3 is the ultimate and 4 to 7 are passive; 0 means not learned yet.
    /// Raises follow the order of Rules.Raises.
    /// </summary>
    public readonly int[] Skills = new int[8], Raises = new int[5];
    /// <summary>
    /// Both go by slot. Growing holds a piece that promises more than the worn one but is still
    /// weaker. It is raised first and changes places once it is stronger.
    /// </summary>
    public readonly Piece?[] Worn = new Piece?[7], Growing = new Piece?[7];
    /// <summary>
    /// One grade for the runes in all his sockets together, which grows in quarters. 0 means he has
    /// none.
    /// </summary>
    public double RuneGrade;

    public record struct Shape(int Level, double Power, int Day);

    public void Learn(double exp)
    {
        // One gain can bring several levels. The price is taken at the old level, because Level
        // goes up after the body. At the highest level experience just adds up.
        for (Exp += exp; Level < Rules.Levels && Exp >= Rules.HeroExp(Level); Level++) Exp -= Rules.HeroExp(Level);
    }

    /// <summary>Where attack and health come from. Shares count on what the level gives, the rest is added.</summary>
    public Dictionary<string, (double Attack, double Health)> Sources()
    {
        // Nine per cent of the first level for each one after it, without compounding: level 11
        // has 1.9 times 46 attack and 620 health.
        var grown = 1 + 0.09 * (Level - 1);
        var (attack, health) = (46 * grown, 620 * grown);
        double main = 0, mainHealth = 0, option = 0, optionHealth = 0, rune = 0, runeHealth = 0, star = 0, starHealth = 0;
        foreach (var piece in Worn.OfType<Piece>())
        {
            // Attack and health are gathered here. What other slots give counts in Critical and
            // Armor, or not at all.
            var stat = Rules.Main[piece.Slot];
            if (stat.Stat == "PhysicalDamage") main += stat.Share * piece.Main;
            if (stat.Stat == "Health") mainHealth += stat.Share * piece.Main;
            // Half of what is drawn is of use, and of that one half strikes and one protects.
            var awake = Math.Min(Rules.Options[piece.Grade], piece.Level / 5) * 0.25 * Rules.Strength[piece.Grade];
            (option, optionHealth) = (option + awake * Rules.OptionAttack, optionHealth + awake * Rules.OptionHealth);
            // A piece with two sockets and runes of grade 2.5, whose strength lies at 24, gives 2
            // * 0.35 * 24 = 16.8 points, so 3.36 attack. Without runes it must be 0, because At
            // would go on below grade 1 and return something.
            var runes = Rules.Sockets[piece.Grade] * 0.35 * (RuneGrade <= 0 ? 0 : At(Rules.Strength, RuneGrade));
            (rune, runeHealth) = (rune + runes * Rules.RuneAttack, runeHealth + runes * Rules.RuneHealth);
            // Taken from what the level gives, not from the gear. A piece with a value of 0.075
            // adds 3 per cent of that attack and 1.5 per cent of that health.
            var share = Rules.AwakenValue(piece.Grade, piece.Star) / 5;
            (star, starHealth) = (star + attack * share * 2, starHealth + health * share);
        }
        // Sets count pieces from grade 4 on, whatever they are, but not the weapon. Two give a
        // tenth more health and four a tenth more attack as well.
        var set = Worn.Count(piece => piece is { Slot: > 0, Grade: > 3 });
        // Power looks up "levels", "sets", "awakening" and "passive skills" by these names, and
        // Report prints them all, so a new name has to be changed in Power too.
        return new()
        {
            ["levels"] = (attack, health),
            ["raised stats"] = (Rules.Raises[0].Bonus * Raises[0], Rules.Raises[1].Bonus * Raises[1]),
            ["gear, main stats"] = (main, mainHealth),
            ["gear, options"] = (option, optionHealth),
            ["runes"] = (rune, runeHealth),
            ["sets"] = (set >= 4 ? attack * 0.1 : 0, set >= 2 ? health * 0.1 : 0),
            ["awakening"] = (star, starHealth),
            ["passive skills"] = (Skills[4] > 0 ? attack * (Rules.PassiveFirst + Rules.PassiveGrowth * (Skills[4] - 1)) : 0, 0),
        };
    }

    /// <summary>
    /// A critical hit is taken as half as strong again, so a rate of 0.1 raises the average by 5
    /// per cent.
    /// </summary>
    public double Attack => Sources().Values.Sum(source => source.Attack) * (1 + 0.5 * Critical);
    public double Health => Sources().Values.Sum(source => source.Health);
    /// <summary>
    /// Slot 5 is the Amulet. Its share of 0.001 is written out here as well as in Rules.Main, and
    /// so is the 0.4 of the Armor in slot 2 below; they have to change together.
    /// </summary>
    public double Critical => 0.08 + (Worn[5]?.Main ?? 0) * 0.001;
    public double Armor => 20 * (1 + 0.09 * (Level - 1)) + (Worn[2]?.Main ?? 0) * 0.4 + Raises[3] * Rules.Raises[3].Bonus;
    /// <summary>Skills do two fifths of the damage at first.</summary>
    public double Skill => 0.6 + 0.4 * (1 + Rules.SkillGrowth * Math.Max(0, Skills.Take(4).Average() - 1));
    /// <summary>The number that players see, by the game's own formula: there shares count on all.</summary>
    public double Power
    {
        get
        {
            var sources = Sources();
            var (attack, health) = (Sum(source => source.Attack), Sum(source => source.Health));
            return 0.5 * health + 3 * attack * (1 + 0.5 * Critical) + 16 * Armor + 255;

            // Takes the sources that are shares out of the sum and lets them raise all the rest.
            // With 100 from levels, 200 from gear and 10 from sets it is 300 * 1.1 = 330, where
            // Attack counts 310.
            double Sum(Func<(double Attack, double Health), double> of)
            {
                var shares = new[] { "sets", "awakening", "passive skills" }.Sum(name => of(sources[name]));
                return (sources.Values.Sum(of) - shares) * (1 + shares / of(sources["levels"]));
            }
        }
    }

    /// <summary>
    /// A straight line between two grades: 2.5 lies halfway between 18 and 30, which is 24. At
    /// grade 6 both ends are the same entry, so nothing is read beyond the table.
    /// </summary>
    private static double At(double[] values, double grade)
    {
        var low = Math.Clamp((int)grade, 1, 6);
        return values[low] + (grade - low) * (values[Math.Min(6, low + 1)] - values[low]);
    }
}

/// <summary>What somebody owns, and what he does with it: he buys the cheapest step that makes him stronger, first for his first hero.</summary>
sealed class Player(Habit habit, int seed)
{
    /// <summary>
    /// The same habit and seed live the same life each time. One draw more or less anywhere changes
    /// everything that comes after it.
    /// </summary>
    private readonly Random _random = new(seed);
    /// <summary>
    /// The order is that of importance: the first fights and is served first, and the second helps
    /// him in Loss.
    /// </summary>
    public readonly List<Hero> Heroes = [new()];
    /// <summary>
    /// Gear that nobody wears. It is fused, eaten, used as the copy for a star or taken apart.
    /// </summary>
    public readonly List<Piece> Spare = [];
    /// <summary>
    /// Both by grade. They are fractions because a day's average of runs can be one and a half.
    /// </summary>
    public readonly double[] Crystals = new double[7], Fragments = new double[7];
    public readonly Dictionary<string, double> Earned = [], Spent = [];
    /// <summary>
    /// Runes are counted in pieces of the first grade, and each grade is worth three of the one
    /// below: one of grade 4 is 27.
    /// </summary>
    public double Gold, Gems, Souls, Stones, Scrap, FineScrap, Runes, AccountExp, PetExp;
    /// <summary>
    /// Place is the last stage won, 0 before the first. LastWin is the day of that win, and Longest
    /// the longest wait since such a win.
    /// </summary>
    public int Place, AccountLevel = 1, Fights, LastWin = 1, Longest, Day;
    /// <summary>With the menus between them.</summary>
    public const int FightsOfHour = 40;
    public readonly List<string> Hours = [];
    public readonly Dictionary<int, Hero.Shape> First = [];
    public int TenDraws;
    /// <summary>
    /// Keys come in fractions of a day's average. Spend opens whole ones and leaves the rest for
    /// later.
    /// </summary>
    private double _keys, _goldenKeys, _stamina = 60;

    public void Play(int day)
    {
        Day = day;
        // Gifts and purchases come before the fights, so that the first Spend below can already
        // use them.
        Live();
        if (habit.Pays) Buy();
        // The store of stamina grows by two with every second level of the account: 64 at level 6.
        var (time, cap) = (day == 1 ? habit.FirstDay : habit.Fights, 60 + (AccountLevel - 1) / 2 * 2);
        // On later days each look finds what has come back since the last.
        if (day > 1) _stamina = Math.Min(_stamina, cap) + (habit.Sessions - 1) * Math.Min(cap, 288.0 / habit.Sessions) + 30 + 20 * Math.Min(3, habit.Videos / 3);
        var blessings = Math.Min(3, habit.Videos / 2);
        for (var fight = 0; fight < time; fight++)
        {
            // Growth between fights decides how far he gets, so he spends at the first fight and
            // after every five.
            if (fight % 5 == 0) Spend();
            // After the last stage this is Place itself, so that nothing is new any more and he
            // farms.
            var next = Math.Min(Rules.Places, Place + 1);
            // Three times a day a video makes him a quarter stronger for one fight.
            var isNew = next > Place && Loss(next) < 0.9;
            // A blessing is used just where it decides, at a loss between 0.9 and 1.35. A new
            // stage that is harder still is left for another day.
            if (!isNew && next > Place && blessings > 0 && Loss(next) < 0.9 * 1.5) (isNew, blessings) = (true, blessings - 1);
            var place = isNew ? next : Farm(fight);
            // When stamina runs out the day's fights end, however much time he has left.
            if (_stamina < Rules.Stamina(place)) break;
            _stamina -= Rules.Stamina(place);
            Fights++;
            Win(place, isNew);
            if (Fights % FightsOfHour == 0 && Hours.Count < 10) Hours.Add(Shape());
        }
        // Training runs eight hours at most.
        var steps = Math.Min(24, habit.Sessions * 8) * 720 * (day == 1 ? 0.4 : 1);
        // Training opens with the third stage. Two looks a day make 16 hours, or 11520 steps, and
        // the first day counts for four tenths of that.
        if (Place >= 3)
        {
            Get("gold", "training", steps * Rules.IdleGold(Place));
            // The second fighter trains as long as he is behind, then the others.
            var trained = Heroes.Count > 2 && Heroes[1].Level > Heroes[0].Level - 3 ? Heroes.Skip(2).MaxBy(hero => hero.Level < Heroes[0].Level - 5 ? hero.Level : -1)! : Heroes[Math.Min(1, Heroes.Count - 1)];
            // With three heroes or more, and the second within three levels of the first, the
            // choice is the highest of the others who is still more than five levels behind. If
            // none is, all tie at -1 and the third is taken. A single hero trains himself.
            trained.Learn(steps * Rules.IdleExp(Place));
        }
        Spend();
        // Counted in the first two weeks. The day of the win itself adds 0.
        Longest = Math.Max(Longest, day <= 14 ? day - LastWin : 0);
    }

    /// <summary>What the automatic fighter would lose there, of all the health that his team has.</summary>
    public double Loss(int place)
    {
        // The level is counted from 0 here, as the growths apply to levels above the first.
        var (hero, level) = (Heroes[0], Rules.EnemyLevel(place) - 1);
        // About how many blows an enemy takes: his health and defence against the hero's attack
        // and skill.
        var blows = 190 * (1 + Rules.EnemyHealthGrowth * level) * (1.12 + 0.12 * Rules.EnemyDefenceGrowth * level) / (hero.Attack * hero.Skill);
        // What one blow costs as a share of the hero's health. Armor of 100 halves the damage, and
        // 300 leaves a quarter.
        var share = 52 * (1 + Rules.EnemyAttackGrowth * level) * 100 / (100 + hero.Armor) / hero.Health;
        // A second hero as strong as the first takes a third off the loss, as it is divided by
        // 1.5. One who is stronger still doesn't help more.
        var second = Heroes.Count > 1 ? 0.5 * Math.Min(1, Heroes[1].Power / hero.Power) : 0;
        // 1 means all the health of the team. Play dares a new stage below 0.9.
        return Rules.LossByDanger * Rules.Danger(place) * blows * share * habit.Care / (1 + second);
    }

    private string Shape() => $"{Rules.Id(Math.Max(1, Place))} level {Heroes[0].Level} power {Heroes[0].Power:0} wears {Report.Worn(Heroes[0])} on day {Day}";

    /// <summary>By turns what he is short of.</summary>
    private int Farm(int fight)
    {
        // The stage numbers he wants in ten fights in a row. Souls come from 1 and 4, crystals
        // from 2, 5 and 8, fragments from 10, and scrap or stones from 3 and 6.
        int[] stages = [1, 2, 3, 5, 4, 6, 8, 1, 2, 10];
        var wanted = stages[fight % stages.Length];
        // With more than 40 crystals in store he fights stage 9 instead, which gives scrap or
        // stones.
        if (wanted is 2 or 5 or 8 && Crystals[Rules.Grade(Place)] > 40) wanted = 9;
        var place = Place;
        while (place > 1 && Rules.Stage(place) != wanted) place--;
        // The nearest stage with that number at or below his place, even in the map or difficulty
        // before: from place 34, stage 8 is place 28. Early on, when there is none yet, it ends at
        // place 1.
        return place;
    }

    private void Win(int place, bool isNew)
    {
        // Noted before the rewards, so that it shows the strength he won with. Report.Expected
        // builds the campaign's hero level and power from it.
        if (isNew) First[place] = new(Heroes[0].Level, Heroes[0].Power, Day);
        Get("gold", "stages", Rules.WinGold(place) * (isNew ? 4 : 1));
        Heroes[0].Learn(Rules.WinHeroExp(place));
        AccountExp += Rules.WinAccountExp(place);
        // Goes on as long as the experience pays for another level, so one win can bring more than
        // one.
        for (double need; AccountExp >= (need = 40 + 16 * (AccountLevel - 1) + 1.5 * Math.Pow(AccountLevel - 1, 1.9)); AccountLevel++)
        {
            AccountExp -= need;
            // A new level fills the stamina but doesn't take away what lies above the limit.
            // AccountLevel is raised after the body, so this formula with the old level gives the
            // same limit as the one in Play with the new level.
            _stamina = Math.Max(_stamina, 60 + AccountLevel / 2 * 2);
        }
        var (type, id, value) = Rules.Speciality(place);
        if (type == "EnhanceCrystal") Crystals[id] += value;
        else if (type == "RandomFragment") Fragments[id] += value;
        else if (id == 16) Get("souls", "stages", value);
        else if (id == 20) Get("stones", "stages", value);
        else Scrap += value;
        // What follows is for a first win. Farming ends here.
        if (!isNew) return;
        (Place, LastWin) = (place, Day);
        // A boss adds 60 for each difficulty and 60 more: place 10 gives 32 + 120 = 152 gems.
        Get("gems", "first wins", Rules.FirstGems(place) + (Rules.IsBoss(place) ? 60 * (Rules.Difficulty(place) + 1) : 0));
        // These two join for nothing. Spend begins to buy heroes and draws once they are both
        // there.
        if (place is 3 or 10) Heroes.Add(new Hero());
        if (place == 2) Take(new Piece(0, 2, 1));
        if (place % 3 == 1) Take(New(Rules.Grade(place)));
        Crystals[Rules.Grade(place)] += 3;
        Runes += Math.Pow(3, Rules.Grade(place) - 1) * 0.6;
    }

    /// <summary>Quests, gifts, free chests and the other modes.</summary>
    private void Live()
    {
        // True for habits of 60 fights a day and false for those of 22. The smaller amounts are
        // averages, hence the fractions.
        var keen = habit.Fights >= 40;
        Get("gems", "quests", keen ? 45 : 25);
        Get("gems", "videos", Math.Min(2, habit.Videos) * 10);
        _keys += (keen ? 3 : 1.5) + Math.Min(3, habit.Sessions) + Math.Min(2, habit.Videos);
        _goldenKeys += (keen ? 1 : 0.4) + (habit.Videos > 2 ? 1 : 0);
        Get("gold", "quests", keen ? 5800 : 3500);
        Scrap += keen ? 10 : 5;
        // The dungeon opens with stage 6, and the tower and the arena with stage 20.
        if (Place < 6) return;
        var (step, runs) = (Place < 45 ? 0 : Place < 110 ? 1 : 2, keen ? 2 + Math.Min(2, habit.Videos / 4) : 1.5);
        Get("gold", "dungeon", runs * new[] { 3000, 15000, 40000 }[step]);
        // The three steps give grades 2, 4 and 5, so grade 3 is passed over here.
        Crystals[step + 2 + (step > 0 ? 1 : 0)] += runs * 5;
        Fragments[step + 2 + (step > 0 ? 1 : 0)] += runs * 4;
        if (Place < 20) return;
        Get("stones", "tower", keen ? 20 : 8);
        FineScrap += keen ? 3 : 1;
        Get("souls", "arena", keen ? 60 : 25);
        Get("gems", "arena", keen ? 20 : 5);
        // Grows with the days: day 15 gives twice the basic amount and day 30 three times.
        PetExp += (keen ? 60 : 25) * (1 + Day / 15.0);
    }

    /// <summary>About forty dollars a month.</summary>
    private void Buy()
    {
        if (Day == 1) { Get("gems", "bought", 200); Take(new Piece(0, 3, 1)); }
        if (Day == 3) { Get("gems", "bought", 800); _goldenKeys += 5; Take(new Piece(0, 4, 1)); }
        // Once a month, on days 5, 35 and 65; the chest keys below come every two weeks from day 8
        // on.
        if (Day % 30 == 5) { Get("gems", "bought", 900); _goldenKeys += 5; }
        if (Day >= 5) { Get("gems", "bought", 180); _keys += 2; _stamina += 30; }
        if (Day % 14 == 8) { _goldenKeys += 15; _keys += 30; }
    }

    private void Get(string what, string from, double value)
    {
        // The key is the kind, a space and the source. Report.One groups by the first word, so the
        // kind must be a single word, while the source may have several.
        Earned[$"{what} {from}"] = Earned.GetValueOrDefault($"{what} {from}") + value;
        switch (what)
        {
            case "gold": Gold += value; break;
            case "gems": Gems += value; break;
            case "souls": Souls += value; break;
            case "stones": Stones += value; break;
        }
    }

    /// <summary>
    /// All or nothing: when the gold doesn't reach, nothing changes and the answer is false.
    /// Callers put it before the gain in an &amp;&amp; for that reason.
    /// </summary>
    private bool Pay(string what, double gold)
    {
        if (Gold < gold) return false;
        Gold -= gold;
        Spent[what] = Spent.GetValueOrDefault(what) + gold;
        return true;
    }

    /// <summary>
    /// The upper bound of Next is exclusive, so what isn't a weapon gets one of the slots 1 to 6
    /// with equal chance.
    /// </summary>
    private Piece New(int grade, bool weapon = false) => new(weapon ? 0 : _random.Next(1, 7), grade, 0.9 + 0.2 * _random.NextDouble());

    private int Draw(double[] odds)
    {
        // Scaled by the sum, so the odds needn't add up to 100. With a common key, 75 leaves 15
        // after grade 1 and falls below 0 at grade 2, which is drawn.
        var left = _random.NextDouble() * odds.Sum();
        for (var grade = 1; grade < 7; grade++) if ((left -= odds[grade]) < 0) return grade;
        // Reached if rounding leaves a tiny rest after the last grade.
        return 6;
    }

    private void Open(int chest)
    {
        // The chest is 0 for a common key and 1 for a golden one. Then a weapon, other gear or a
        // rune follows with equal chance.
        var grade = Draw(Rules.Odds[chest]);
        switch (_random.Next(3))
        {
            // Wished heroes' weapons come more often.
            case 0: if (_random.NextDouble() < 0.5) Take(New(grade, weapon: true)); else Spare.Add(New(grade, weapon: true)); break;
            case 1: Take(New(grade)); break;
            default: Runes += Math.Pow(3, grade - 1); break;
        }
    }

    /// <summary>The best hero who would gain by it gets it; what he had goes on.</summary>
    private void Take(Piece piece)
    {
        var found = piece;
        foreach (var hero in Heroes)
        {
            var now = hero.Growing[found.Slot] ?? hero.Worn[found.Slot];
            // A piece has to promise over 15 per cent more than what he has or is raising. Against
            // 30 a piece of 34 isn't enough, but one of grade 4 at its worst, 43.2, is.
            if (now is not null && now.Potential * 1.15 >= found.Potential) continue;
            var worn = hero.Worn[found.Slot];
            if (worn is null || found.Main >= worn.Main)
            {
                (hero.Worn[found.Slot], hero.Growing[found.Slot]) = (found, null);
                if (worn is null) return;
                // The piece he took off is offered to the next heroes, and the chain ends with an
                // empty slot or in the bag.
                found = worn;
            }
            else
            {
                var before = hero.Growing[found.Slot];
                // Better in the long run but weaker now, so he keeps wearing the old one while
                // Steps raises this one.
                hero.Growing[found.Slot] = found;
                if (before is null) return;
                found = before;
            }
        }
        Spare.Add(found);
    }

    private void Spend()
    {
        for (; _keys >= 1; _keys--) Open(0);
        for (; _goldenKeys >= 1; _goldenKeys--) Open(1);
        // Fragments above the number needed stay for the next piece of that grade.
        for (var grade = 1; grade < 7; grade++)
            for (; Fragments[grade] >= Rules.Fragments[grade]; Fragments[grade] -= Rules.Fragments[grade]) Take(New(grade));
        // By turns a hero and ten draws.
        while (Heroes.Count > 2)
        {
            // With three heroes the fourth comes at once; each one after that needs one more set
            // of ten draws. Once there are eight, all gems go into draws.
            var isHero = Heroes.Count < 8 && TenDraws >= Heroes.Count - 3;
            // Ten draws cost as much as nine, 1800 gems.
            var price = isHero ? Rules.HeroGems[Heroes.Count] : 10 * Rules.DrawGems[1] * 9 / 10;
            if (Gems < price) break;
            Gems -= price;
            if (isHero) Heroes.Add(new Hero());
            else
            {
                TenDraws++;
                for (var i = 0; i < 10; i++) Open(1);
            }
        }
        // Fusing comes before tidying, so that gear is used for a better piece before it would be
        // taken apart.
        Fuse();
        TidyUp();
        // Takes the cheapest step that he can pay in full and lists all steps anew after each one,
        // as it changes levels, materials and prices. When none is left the result is an empty
        // Step without an action, which ends the loop.
        while (Steps().OrderBy(step => step.Price).FirstOrDefault(step => step.Gold <= Gold) is { Do: not null } best && best.Do()) { }
    }

    /// <summary>Three of a grade make one of the next. They have to be raised first, which is what crystals are left over for.</summary>
    private void Fuse()
    {
        for (var grade = 1; grade < 6; grade++)
        {
            // Three pieces raised to FuseLevel at two crystals a level make six crystals, and each
            // of them costs the gold of a material.
            var (crystals, gold) = (6 * Rules.FuseLevel, 6 * Rules.FuseLevel * Rules.MaterialGold[grade]);
            // The bag is searched again each time, because Take can put pieces into it. As grades
            // go upwards, what is made here can be fused again in the next round.
            while (Spare.FindAll(spare => spare.Grade == grade) is { Count: >= 3 } equal && Crystals[grade] >= crystals && Gold > gold && Pay("fusing", gold))
            {
                Crystals[grade] -= crystals;
                foreach (var piece in equal.Take(3)) Spare.Remove(piece);
                Fused[grade]++;
                // One in seven becomes a weapon and the rest share six slots, so all seven slots
                // are equally likely.
                Take(New(grade + 1, _random.Next(7) == 0));
            }
        }
    }

    public readonly int[] Fused = new int[7];

    /// <summary>His bag is full.</summary>
    private void TidyUp()
    {
        // Keeps the 35 of the highest grades. The list is copied first, since the loop removes
        // from the one it comes from.
        foreach (var piece in Spare.OrderByDescending(piece => piece.Grade).Skip(35).ToList())
        {
            Spare.Remove(piece);
            Get("gold", "gear taken apart", Rules.PieceGold[piece.Grade]);
            if (Rules.IsFine(piece.Grade)) FineScrap += Rules.Scrap[piece.Grade];
            else Scrap += Rules.Scrap[piece.Grade];
        }
    }

    /// <summary>
    /// Price ranks the steps and Gold is what is really paid. Do pays and carries the step out, and
    /// must run only while the gold is there, because some steps use up materials before they pay.
    /// </summary>
    private record struct Step(double Price, double Gold, Func<bool> Do);

    private IEnumerable<Step> Steps()
    {
        for (var i = 0; i < Heroes.Count; i++)
        {
            // The higher, the longer a hero waits: 100 gold for the second ranks like 300 for the
            // first, and for the third like 800.
            var (hero, patience) = (Heroes[i], i switch { 0 => 1, 1 => 3.0, _ => 4 * i });
            int[] opens = [1, 5, 10, 20, 5, 10, 15, 25];
            for (var skill = 0; skill < 8; skill++)
            {
                // The actions run after the loop has moved on, and its variable would have changed
                // by then. Each therefore keeps a copy of its own.
                var (at, level) = (skill, hero.Skills[skill]);
                if (hero.Level < opens[skill] || level >= hero.Level) continue;
                // The first four skills start at level 1 for nothing. This happens while the steps
                // are being listed, and the next listing offers their second level.
                if (level == 0 && skill < 4) { hero.Skills[skill] = 1; continue; }
                var gold = Rules.SkillGold(level, skill == 3 ? 2.5 : skill > 3 ? 1.5 : 1);
                // The comparison is there to make a bool of the increment and is true whenever the
                // gold was paid.
                yield return new(gold * patience, gold, () => Pay("skills", gold) && ++hero.Skills[at] > 0);
            }
            for (var stat = 0; stat < 5; stat++)
            {
                var (at, level) = (stat, hero.Raises[stat] + 1);
                // A stat can't be raised above the hero's level, and without enough souls the step
                // isn't offered at all.
                if (stat == 2 || level > hero.Level || Souls < Rules.RaiseSouls(level)) continue;
                var gold = Rules.RaiseGold(level);
                yield return new(gold * patience * 1.5, gold, () => { Souls -= Rules.RaiseSouls(level); return Pay("raised stats", gold) && ++hero.Raises[at] > 0; });
            }
            for (var slot = 0; slot < 7; slot++)
            {
                var at = slot;
                // While a better piece is growing, it gets the levels and stars instead of the
                // worn one.
                if ((hero.Growing[slot] ?? hero.Worn[slot]) is not { } piece) continue;
                if (piece.Level < piece.Cap)
                {
                    // A trial that counts the materials without taking any. The action below calls
                    // it again to eat them.
                    if (Feed(piece, false) is var materials && materials == 0) continue;
                    var gold = materials * Rules.MaterialGold[piece.Grade];
                    yield return new(gold * patience * 0.7, gold, () =>
                    {
                        Feed(piece, true);
                        if (!Pay("enhancing", gold)) return false;
                        piece.Level++;
                        // As soon as it is stronger than the worn piece they change places, and
                        // the old one goes into the bag. Something is surely worn there, as Take
                        // sets a growing piece only beside a worn one.
                        if (hero.Growing[at] == piece && piece.Main > hero.Worn[at]!.Main)
                        {
                            Spare.Add(hero.Worn[at]!);
                            (hero.Worn[at], hero.Growing[at]) = (piece, null);
                        }
                        return true;
                    });
                }
                else if (piece.Star < Rules.Stars[piece.Grade] && Place >= Rules.AwakenFrom)
                {
                    var star = piece.Star + 1;
                    // The stones include the first step on the way from the star before. Star 3 of
                    // grade 4 takes 8 * 3 + 8 * 2 / 2 = 32 stones and 27000 gold.
                    var (stones, gold) = (Rules.StarStones[piece.Grade] * star + (star > 1 ? Rules.StarStones[piece.Grade] * (star - 1) / 2 : 0), Rules.StarGold[piece.Grade] * star);
                    var copy = Spare.Find(spare => spare.Grade == piece.Grade && spare.Slot == piece.Slot);
                    var (scrap, fine) = (Rules.StarScrap[piece.Grade] * (star - 1), Rules.StarFineScrap[piece.Grade] * (star - 1));
                    if (Stones < stones || Scrap < scrap || FineScrap < fine || Rules.StarCopies(star) > 0 && copy is null) continue;
                    yield return new(gold * patience, gold, () =>
                    {
                        (Stones, Scrap, FineScrap) = (Stones - stones, Scrap - scrap, FineScrap - fine);
                        if (Rules.StarCopies(star) > 0) Spare.Remove(copy!);
                        return Pay("awakening", gold) && ++piece.Star > 0;
                    });
                }
            }
            // Three of a kind make the next: a quarter of a grade at a time, for all sockets together.
            var sockets = hero.Worn.Sum(piece => piece is null ? 0 : Rules.Sockets[piece.Grade]);
            if (sockets > 0 && hero.RuneGrade < 6)
            {
                var grade = hero.RuneGrade;
                // The first runes bring grade 1 at once, without gold.
                var next = grade == 0 ? 1 : grade + 0.25;
                // The difference in worth between the two grades, for all sockets, with 40 per
                // cent on top. Four sockets from 2 to 2.25 take about 5.3 units and 4 * 0.25 * 100
                // * 3.3 * 3.3 = 1089 gold.
                var (units, gold) = (sockets * (Math.Pow(3, next - 1) - (grade == 0 ? 0 : Math.Pow(3, grade - 1))) * 1.4, grade == 0 ? 0 : sockets * 0.25 * 100 * Math.Pow(3.3, grade));
                if (Runes >= units) yield return new(gold * patience * 0.8, gold, () => { Runes -= units; hero.RuneGrade = next; return Pay("runes", gold); });
            }
        }
        // The experience of pets isn't used up. It sets how far they may be raised: 480 allows
        // level 3.
        var level2 = 1 + (int)(PetExp / 240);
        if (level2 > _pet && _pet < 30) yield return new(400 * _pet, 400 * _pet, () => Pay("pets", 400 * _pet) && ++_pet > 0);
    }

    private int _pet = 1;

    /// <summary>How many materials one level takes, none when there aren't enough. His own grade first, then what is smaller.</summary>
    private int Feed(Piece piece, bool eat)
    {
        // Works down from the piece's own grade until the level is paid. With one crystal of grade
        // 3 for the 180 of a level, 90 are left, which take three of grade 2, so four materials in
        // all. What goes beyond the need is lost.
        var (need, used) = (Rules.LevelExp(piece.Grade), 0);
        for (var grade = piece.Grade; grade > 0 && need > 0; grade--)
        {
            var crystals = Math.Min((int)Crystals[grade], (int)Math.Ceiling(need / (double)Rules.CrystalExp[grade]));
            (need, used) = (need - crystals * Rules.CrystalExp[grade], used + crystals);
            if (eat) Crystals[grade] -= crystals;
            // Good gear is kept to be fused.
            foreach (var spare in Spare.FindAll(spare => spare.Grade == grade && grade < Math.Max(3, piece.Grade - 1)))
            {
                if (need <= 0) break;
                (need, used) = (need - Rules.PieceExp(grade), used + 1);
                if (eat) Spare.Remove(spare);
            }
        }
        // More than 40 materials count as not enough. When eating, the materials are gone by now,
        // so that call must follow a trial that found enough.
        return need > 0 || used > 40 ? 0 : used;
    }
}

/// <summary>
/// Plays lives by each habit and sums them up, for the console or for the campaign sheet.
/// </summary>
static class Report
{
    /// <summary>
    /// Lives differ by their seed, 1 to 30, so the numbers are the same in every run until a rule
    /// changes.
    /// </summary>
    private const int Lives = 30;

    private static readonly Habit[] Habits =
    [
        new("casual, never a video", 22, 40, 2, 0, 1, false), new("casual", 22, 40, 2, 2, 1, false), new("keen", 60, 90, 5, 12, 0.75, false), new("paying", 60, 90, 5, 12, 0.75, true),
    ];

    private static readonly int[] Ends = [10, 20, 30, 60, 90, 120, 150, 180];

    public static void Print()
    {
        foreach (var habit in Habits)
        {
            Console.WriteLine($"\n{habit.Name}");
            // Seed 1 is played here by itself and again as the first of the thirty lives in Many.
            One(habit);
            Many(habit);
        }
    }

    /// <summary>Level and power of those who win a stage for the first time, casual and keen players together.</summary>
    public static (int Level, int Power)[] Expected()
    {
        // One list more than there are places, so that a place is its own index.
        var seen = Enumerable.Range(0, Rules.Places + 1).Select(_ => new List<Hero.Shape>()).ToList();
        foreach (var player in Habits.Where(habit => !habit.Pays).SelectMany(Played))
            foreach (var (place, shape) in player.First)
                seen[place].Add(shape);
        var expected = new (int Level, int Power)[Rules.Places + 1];
        for (var place = 1; place <= Rules.Places; place++)
        {
            // An average of nothing throws, so at least one of these lives has to win each place
            // within ninety days. Otherwise writing stops here, with the sheets before this one
            // already written.
            var (level, power) = (seen[place].Average(shape => shape.Level), seen[place].Average(shape => shape.Power));
            // Held at the value of the place before when the average falls, so that neither number
            // goes down along the campaign.
            expected[place] = (Math.Max(expected[place - 1].Level, (int)Math.Round(level)), Math.Max(expected[place - 1].Power, Rules.Round(power, 10)));
        }
        return expected;
    }

    private static List<Player> Played(Habit habit)
    {
        // The list is made at once, because the players keep their state. A lazy query would
        // create new ones each time it is read.
        var players = Enumerable.Range(1, Lives).Select(seed => new Player(habit, seed)).ToList();
        foreach (var player in players)
            for (var day = 1; day <= 90; day++)
                player.Play(day);
        return players;
    }

    /// <summary>What many lives have in common.</summary>
    private static void Many(Habit habit)
    {
        var players = Played(habit);
        Console.WriteLine("stage won on day (median): " + string.Join("  ", Ends.Select(place =>
        {
            // A stage not won counts as the latest day of all and sorts to the end. With thirty
            // lives this is the sixteenth, so it says "later" if fifteen or more lives didn't get
            // there.
            var day = players.Select(player => player.First.TryGetValue(place, out var shape) ? shape.Day : int.MaxValue).Order().ElementAt(Lives / 2);
            return $"{Rules.Id(place)} {(day > 90 ? "later" : day)}";
        })));
        Console.WriteLine($"days in a row without a new stage in the first two weeks, at most: {players.Max(player => player.Longest)}");
    }

    /// <summary>One life by day, its first hours, and where all came from and went.</summary>
    private static void One(Habit habit)
    {
        var player = new Player(habit, 1);
        Console.WriteLine(" day stage    place hero second account  power  worn          gold  gold/day   gems souls stones scrap fine  crystals by grade  spare fights  rune");
        var before = 0.0;
        for (var day = 1; day <= 90; day++)
        {
            player.Play(day);
            var (place, hero, earned) = (player.Place, player.Heroes[0], player.Earned.Where(pair => pair.Key.StartsWith("gold")).Sum(pair => pair.Value));
            if (day is <= 7 or 10 or 14 or 21 or 30 or 45 or 60 or 75 or 90)
                Console.WriteLine($"{day,4} {"NHX"[Rules.Difficulty(place) - 1]} {Rules.Map(place)}-{Rules.Stage(place),-4} {place,5} {hero.Level,4} {player.Heroes.ElementAtOrDefault(1)?.Level,6} {player.AccountLevel,7} {hero.Power,6:0}"
                    + $"  {Worn(hero)} {player.Gold,8:0} {earned - before,9:0} {player.Gems,6:0} {player.Souls,5:0} {player.Stones,6:0} {player.Scrap,5:0} {player.FineScrap,4:0}"
                    + $"  {string.Join('/', player.Crystals.Skip(1).Select(count => $"{count:0}")),-18} {player.Spare.Count,4} {player.Fights,6} {hero.RuneGrade,5:0.0}");
            // Kept on days without a line too, so that the column shows the gold of one day and
            // not the sum since the last line.
            before = earned;
        }
        foreach (var (hour, shape) in player.Hours.Index()) Console.WriteLine($"hour {hour + 1,2}: {shape}");
        var sources = player.Heroes[0].Sources();
        var (attack, health) = (sources.Values.Sum(source => source.Attack), sources.Values.Sum(source => source.Health));
        // The mean of a source's share in attack and its share in health: 30 and 10 per cent are
        // shown as 20.
        Console.WriteLine("power: " + string.Join(", ", sources.Select(source => $"{source.Key} {(source.Value.Attack / attack + source.Value.Health / health) / 2:0%}")));
        foreach (var group in player.Earned.GroupBy(pair => pair.Key.Split(' ')[0]))
            Console.WriteLine($"{group.Key} from " + string.Join(", ", group.Select(pair => $"{pair.Key[(group.Key.Length + 1)..]} {pair.Value / group.Sum(other => other.Value):0%}")));
        Console.WriteLine("gold for " + string.Join(", ", player.Spent.Select(pair => $"{pair.Key} {pair.Value / player.Spent.Values.Sum():0%}")) + $"; fused {player.Fused.Sum()} times");
    }

    /// <summary>
    /// Seven digits, the grade in each slot with 0 for an empty one, and then the average level.
    /// Empty slots count as level 0 in it.
    /// </summary>
    public static string Worn(Hero hero) => $"{string.Concat(hero.Worn.Select(piece => piece?.Grade ?? 0))} +{hero.Worn.Average(piece => piece?.Level ?? 0),-4:0.0}";
}
