#!/usr/bin/env dotnet
// Writes the tables of everything that comes in six rarities: dotnet items.cs
// An id says what it is: 1000 to 1076 are weapons by hero and rarity, 2001 to 7006 the other pieces, 11 to 126 runes.
using System.Runtime.CompilerServices;

string[] pieces = ["helm", "armor", "boots", "capes", "amulet", "rings"];
string[] runes = ["attack", "magic", "health", "armor", "will", "critical", "fury", "piercing", "swiftness", "time", "blood", "luck"];
int[] sellRune = [100, 300, 900, 2500, 7000, 20000];
int[] sellCrystal = [50, 150, 450, 1300, 3800, 11000];
int[] exp = [10, 30, 90, 270, 800, 2400];
int[] scrap = [2, 5, 15, 40, 100, 250];
int[] fragments = [10, 20, 30, 50, 80, 120];

Write("item_collection", "id,item_type,hero_limit,name,description,rarity,icon,set_id,special_opt",
    from hero in Enumerable.Range(0, 8)
    from rarity in Enumerable.Range(1, 6)
    select $"{1000 + hero * 10 + rarity},1,{hero},weapon_{hero}_{rarity},weapon_describe,{rarity},weapon_{hero}_{rarity},-1,-1",
    from piece in Enumerable.Range(0, pieces.Length)
    from rarity in Enumerable.Range(1, 6)
    select $"{(piece + 2) * 1000 + rarity},{piece + 2},-1,{pieces[piece]}_{rarity},{pieces[piece]}_describe,{rarity},{pieces[piece]}_{rarity},-1,-1");
Write("rune", "id,rarity,name,description,icon,res_type,res_id,res_value",
    from rune in Enumerable.Range(0, runes.Length)
    from rarity in Enumerable.Range(1, 6)
    select $"{(rune + 1) * 10 + rarity},{rarity},rune_{runes[rune]},rune_{runes[rune]}_describe,rune_{runes[rune]}_{rarity},Money,0,{sellRune[rarity - 1]}");
Write("enhance_crystal", "id,rarity,name,description,icon,exp,res_type,res_id,res_value", Rarities(rarity =>
    $"{rarity},{rarity},enhance_crystal,enhance_crystal_describe,enhance_crystal_{rarity},{exp[rarity - 1]},Money,0,{sellCrystal[rarity - 1]}"));
Write("fragment_item", "id,rarity,name,description,icon,item_type", Rarities(rarity =>
    $"{rarity},{rarity},random_item,random_fragment_describe,random_fragment_{rarity},0"));
Write("fragment_required", "rarity,required", Rarities(rarity => $"{rarity},{fragments[rarity - 1]}"));
Write("random_item", "id,rarity,name,description,icon",
    from kind in new[] { "item", "weapon", "armor", "rune" }.Index()
    from rarity in Enumerable.Range(1, 6)
    select $"{kind.Index * 10 + rarity},{rarity},random_{kind.Item},random_{kind.Item}_describe,random_{kind.Item}_{rarity}");
Write("chest_item", "id,rarity,name,description,icon", Rarities(rarity => $"{rarity},{rarity},chest_{rarity},chest_describe,chest_{rarity}"));
// Only the two best grades awaken. Each star costs a little more than the one before, and half of all comes back with a sale.
Write("awaken_data", "rarity,max_star,level_add,percent_return,res_type_0,res_id_0,res_value_0,res_type_1,res_id_1,res_value_1", Rarities(rarity =>
    $"{rarity},{(rarity > 4 ? 8 : 0)},2,0.5,Money,0,{sellRune[rarity - 1] / 2},Money,21,{scrap[rarity - 1]}"));
Write("awaken_steps", "rarity,star,copy_number,money_type_0,money_value_0,money_type_1,money_value_1,first_money_type,first_money_value,second_money_type,second_money_value",
    from rarity in new[] { 5, 6 }
    from star in Enumerable.Range(1, 8)
    let weight = star * (rarity - 4)
    select $"{rarity},{star},1,20,{10 * weight},0,{20000 * weight},20,{5 * weight},22,{5 * weight}");

static IEnumerable<string> Rarities(Func<int, string> row) => Enumerable.Range(1, 6).Select(row);

static void Write(string table, string columns, params IEnumerable<string>[] rows) =>
    File.WriteAllLines(Path.Combine(Folder(), table + ".csv"), rows.SelectMany(part => part).Prepend(columns));

static string Folder([CallerFilePath] string here = "") => Path.GetDirectoryName(here)!;
