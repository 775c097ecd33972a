#!/usr/bin/env dotnet
// Writes the tables of all items, in six rarities: dotnet items.cs. Their stats and prices are in ../economy.cs. Ids
// 1001 to 1076 are weapons by hero and rarity, 2001 to 7006 other gear by type and rarity. The thousands of a rune's
// id are its rarity.
using System.Globalization;
using System.Runtime.CompilerServices;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
// The position gives the item type and the thousands of the id, both offset by 2: helm at 0
// becomes 2001 to 2006, rings at 5 become 7001 to 7006. Reordering the names therefore changes
// which item an id means.
string[] pieces = ["helm", "armor", "boots", "capes", "amulet", "rings"];
// The position is the hero's number in hero_limit and in the ids of weapons and costumes. Both
// costume lists and the list of special effects follow the same order, while the weapon queries
// count to eight on their own.
string[] heroes = ["vuru", "rezidu", "videvu", "ruziro", "zezozir", "raredu", "rudevav", "derazududed"];
// Additional costumes, one for each hero: legendary ones, and those of seasonal events.
string[] legendaryCostumes = ["mended", "organ", "moth", "city", "threads", "window", "deep", "pages"];
// Read by hero position and added to 110 for the id, so scarecrow belongs to rezidu as costume
// 111. A list shorter than heroes would fail with an index error.
string[] seasonalCostumes = ["lion", "scarecrow", "marigold", "longnight", "petals", "carnival", "midsummer", "stars"];
// Boxes that drop in the campaign during seasonal events, with the drop rates of their contents.
(int Id, string Name, string[] Things)[] seasonalBoxes =
[
    (11, "pumpkin", ["1,80,1,1,Money,0,600,1", "2,17,1,1,Money,3,5,1", "3,2.9,1,1,FoodPet,3,1,1", "5,0.1,1,1,Money,5,1,1"]),
    (12, "lunar", ["2,84,1,1,Money,52,1,1", "2,84,1,1,Money,53,1,1", "2,84,1,1,Money,54,1,1", "3,11,1,1,Money,4,1,1", "4,5,1,1,Money,55,1,1"]),
    (13, "egg", ["2,82,1,1,Money,130,3,1", "3,16,1,1,FoodPet,3,1,1", "3,16,1,1,Money,130,7,1", "4,2,1,1,PetEgg,1,1,1"]),
];
// Runes per rarity in the drop tables, numbered from 1 within each thousand: rarity 3 drops 3001
// to 3012.
const int Runes = 12;
// By rarity, starting at 1. Used here only for the money in chests, at ten times the value:
// content of rarity 3 gives 9000.
int[] sellRune = [100, 300, 900, 2500, 7000, 20000];
// Price of a crystal by rarity, a little under or at 5 for each point of its exp: 50 for 10 at
// rarity 1, 11000 for 2400 at rarity 6.
int[] sellCrystal = [50, 150, 450, 1300, 3800, 11000];
int[] exp = [10, 30, 90, 270, 800, 2400];
int[] fragments = [10, 20, 30, 50, 80, 120];

// Weapons come first, then gear. The last two columns link to other tables, with -1 for none:
// set_id is simply the rarity of gear from 4 on, and special_opt repeats the hero and rarity
// digits. Weapon 1025, of hero 2 and rarity 5, thus points to row 25 of special_opt, which is
// Freeze.
Write("item_collection", "id,item_type,hero_limit,name,description,rarity,icon,set_id,special_opt",
    from hero in Enumerable.Range(0, 8)
    from rarity in Enumerable.Range(1, 6)
    select $"{1000 + hero * 10 + rarity},1,{hero},weapon_{hero}_{rarity},weapon_describe,{rarity},weapon_{hero}_{rarity},-1,{(rarity > 4 ? hero * 10 + rarity : -1)}",
    from piece in Enumerable.Range(0, pieces.Length)
    from rarity in Enumerable.Range(1, 6)
    select $"{(piece + 2) * 1000 + rarity},{piece + 2},-1,{pieces[piece]}_{rarity},{pieces[piece]}_describe,{rarity},{pieces[piece]}_{rarity},{(rarity > 3 ? rarity : -1)},-1");
// The original costumes of the heroes have no price, so that they can't be sold.
Write("costume", "id,rarity,item_type,hero_limit,name,description,icon,res_type,res_id,res_value,key_0,value_0,key_1,value_1",
    heroes.Index().Select(hero => $"{hero.Index},1,8,{hero.Index},costume_{hero.Item},costume_describe,{hero.Item},,,,,,,"),
    from costumes in new (int First, int Rarity, int Price, double Power, string[] Names)[] { (100, 5, 20000, 0.05, legendaryCostumes), (110, 4, 10000, 0.03, seasonalCostumes) }
    from hero in heroes.Index()
    let name = $"{hero.Item}_{costumes.Names[hero.Index]}"
    from row in RecordRows($"{costumes.First + hero.Index},{costumes.Rarity},8,{hero.Index},costume_{name},costume_{name}_describe,{name},Money,0,{costumes.Price}",
        $"stat_id Health calculation PercentAdd value {costumes.Power}", $"stat_id {(hero.Index == 7 ? "MagicalDamage" : "PhysicalDamage")} calculation PercentAdd value {costumes.Power}")
    select row);
// Status effects that weapons of the two highest rarities cause, by hero.
Write("special_opt", "id,key_0,value_0",
    from special in new (double Chance, string Effect)[]
    {
        (0.24, "Bleed description special_bleed duration 4 stat_id PhysicalDamage calculation PercentMultiplier value 0.2"),
        (0.2, "Burn description special_burn duration 3 stat_id PhysicalDamage calculation PercentMultiplier value 0.3"),
        (0.06, "Freeze description special_freeze duration 1.2"),
        (0.12, "LightningStrike description special_lightning tick 0.15 step 4 range 5 stat_id PhysicalDamage calculation PercentMultiplier value 0.6"),
        (0.24, "Poison description special_poison duration 6 stat_id PhysicalDamage calculation PercentMultiplier value 0.15"),
        (0.08, "Stun description special_stun duration 0.8"),
        (0.3, "StatChanger description special_weaken vfx_type 1 duration 5 stat_id PhysicalDefense calculation PercentAdd value -0.2"),
        (0.28, "Burn description special_burn duration 3 stat_id MagicalDamage damage_type MagicalDamage calculation PercentMultiplier value 0.25"),
    }.Index()
    from rarity in new[] { 5, 6 }
    from row in RecordRows($"{special.Index * 10 + rarity}",
        $"opt_type Effect affect_type Attack chance_apply {special.Item.Chance * (rarity - 4 + 1) / 2:0.##} effect_type {special.Item.Effect}")
    select row);
// Set bonuses for wearing two, four or six pieces of the same rarity, from rarity 4 on.
Write("item_set", "set_id,required,key_0,value_0",
    RecordRows("4,2", "stat_id Health calculation PercentAdd value 0.08"),
    RecordRows(",4", "stat_id PhysicalDefense calculation PercentAdd value 0.12"),
    RecordRows(",6", "opt_type Effect description set_reflect effect_type Reflect vfx_type 1 damage_type PureDamage value 0.1"),
    RecordRows("5,2", "stat_id Health calculation PercentAdd value 0.1"),
    RecordRows(",4", "stat_id PhysicalDamage calculation PercentAdd value 0.1"),
    RecordRows(",6", "opt_type Effect description set_shield effect_type AbsorbDamage vfx_type 1 damage_type AllDamage stat_id MaxHealth value 0.25 duration 8 start_trigger OnHpBelow trigger_value_start 0.35 stack_type ONE_TIME"),
    RecordRows("6,2", "stat_id Health calculation PercentAdd value 0.12"),
    RecordRows(",4", "stat_id PhysicalDamage calculation PercentAdd value 0.15"),
    RecordRows(",6", "opt_type Effect description set_heal effect_type Healing vfx_type 1 calculation PercentMultiplier stat_id MaxHealth value 0.02 duration 3 start_trigger OnKillEnemy trigger_value_start 1"));
// The id equals the rarity, which lets the chest contents below name a crystal by rarity alone.
Write("enhance_crystal", "id,rarity,name,description,icon,exp,res_type,res_id,res_value", Rarities(rarity =>
    $"{rarity},{rarity},enhance_crystal_{rarity},enhance_crystal_describe,enhance_crystal_{rarity},{exp[rarity - 1]},Money,0,{sellCrystal[rarity - 1]}"));
// The six differ only in rarity, icon and pack. Packs 1 to 6 are the same ones that the random
// items of kind "item" draw from, with both weapons and gear.
Write("fragment_item", "id,rarity,name,description,icon,item_type,pack", Rarities(rarity =>
    $"{rarity},{rarity},random_item,random_fragment_describe,random_fragment_{rarity},0,{rarity}"));
Write("fragment_required", "rarity,required", Rarities(rarity => $"{rarity},{fragments[rarity - 1]}"));
// The position of the kind gives the tens of both id and pack, so this order must match the first
// four queries of rate_pack: armor at 2 with rarity 4 is item 24 and opens pack 24.
Write("random_item", "id,rarity,name,description,icon,pack",
    from kind in new[] { "item", "weapon", "armor", "rune" }.Index()
    from rarity in Enumerable.Range(1, 6)
    select $"{kind.Index * 10 + rarity},{rarity},random_{kind.Item},random_{kind.Item}_describe,random_{kind.Item}_{rarity},{kind.Index * 10 + rarity}");
// Adding 100 keeps these packs apart from 1 to 36 of the random items. Seasonal boxes share the id
// range with chests, so their ids must stay above 6; box 12 opens pack 112.
Write("chest_item", "id,rarity,name,description,icon,pack,chest_open_prefix", Rarities(rarity =>
    $"{rarity},{rarity},chest_{rarity},chest_{rarity}_describe,chest_{rarity},{100 + rarity},chest_{rarity}"),
    seasonalBoxes.Select(box => $"{box.Id},2,box_{box.Name},box_{box.Name}_describe,box_{box.Name},{100 + box.Id},box_{box.Name}"));
// Drop tables: 1 to 36 for random items, 101 to 106 for chests, and those of the seasonal boxes. A chest contains
// resources of its own rarity or, less often, of a higher one.
Write("cluster_0/rate_pack", "id,rarity,rate_rarity,group,rate_group,res_type,res_id,res_value,rate_item",
    from rarity in Enumerable.Range(1, 6)
    from item in Weapons(rarity).Concat(Pieces(rarity))
    select $"{rarity},{rarity},1,1,1,Equipment,{item},1,{(item < 2000 ? 1 : 4)}",
    from rarity in Enumerable.Range(1, 6)
    from item in Weapons(rarity)
    select $"{10 + rarity},{rarity},1,1,1,Equipment,{item},1,1",
    from rarity in Enumerable.Range(1, 6)
    from item in Pieces(rarity).Take(4)
    select $"{20 + rarity},{rarity},1,1,1,Equipment,{item},1,1",
    from rarity in Enumerable.Range(1, 6)
    from rune in Enumerable.Range(1, Runes)
    select $"{30 + rarity},{rarity},1,1,1,Rune,{rarity * 1000 + rune},1,1",
    from chest in Enumerable.Range(1, 6)
    from luck in new[] { 60, 30, 10 }.Index()
    let rarity = chest + luck.Index
    where rarity <= 6
    from content in new[] { $"1,5,RandomItem,{rarity},1,1", $"2,3,RandomItem,{30 + rarity},1,1", $"3,2,EnhanceCrystal,{rarity},5,1", $"3,2,Money,0,{sellRune[rarity - 1] * 10},1" }
    select $"{100 + chest},{rarity},{luck.Item},{content}",
    from box in seasonalBoxes
    from thing in box.Things
    select $"{100 + box.Id},{thing}");
// Tens hold the hero and units the rarity: rarity 3 gives 1003, 1013 and so on to 1073. The drop
// table tells weapons from gear by ids below 2000.
static IEnumerable<int> Weapons(int rarity) => Enumerable.Range(0, 8).Select(hero => 1000 + hero * 10 + rarity);

// Types start at 2 because 1 is the weapon. The order follows pieces, so Take(4) in the armor
// packs keeps helm, armor, boots and capes and leaves out amulets and rings. It can't be static,
// as it reads pieces.
IEnumerable<int> Pieces(int rarity) => Enumerable.Range(2, pieces.Length).Select(type => type * 1000 + rarity);

// Returns the rows of a record: one for each key-value pair of its longest element. Only the first row contains the other cells of the record.
static IEnumerable<string> RecordRows(string record, params string[] elements)
{
    // Words are paired by single spaces, so a value can't contain a space and the number of words
    // must be even; a lone last word would fail at pair[1].
    var pairs = elements.Select(element => element.Split(' ').Chunk(2).Select(pair => $"{pair[0]},{pair[1]}").ToList()).ToList();
    // Shorter elements are filled up with two empty cells to keep the columns aligned, and at
    // least one element is needed, as Max fails on none. "4,2" with the health bonus gives
    // "4,2,stat_id,Health", then ",,calculation,PercentAdd" and ",,value,0.08". A record such as
    // ",4" leaves its first cell empty even in its first row.
    for (var i = 0; i < pairs.Max(element => element.Count); i++)
        yield return $"{(i == 0 ? record : new string(',', record.Count(letter => letter == ',')))},{string.Join(',', pairs.Select(element => i < element.Count ? element[i] : ","))}";
}

// Calls row with 1 to 6, not from 0, which is why callers subtract 1 for their arrays, and those
// need six entries.
static IEnumerable<string> Rarities(Func<int, string> row) => Enumerable.Range(1, 6).Select(row);

// Replaces the table with the header and then the parts in the order of the arguments. The queries
// run only while the lines are written. Folders aren't created, so cluster_0 must exist.
static void Write(string table, string columns, params IEnumerable<string>[] rows) =>
    File.WriteAllLines(Path.Combine(Folder(), table + ".csv"), rows.SelectMany(part => part).Prepend(columns));

// The compiler fills in the path of this source file when the argument is omitted, so the tables
// land beside it whatever the working directory is.
static string Folder([CallerFilePath] string here = "") => Path.GetDirectoryName(here)!;
