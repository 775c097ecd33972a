#!/usr/bin/env dotnet
// Writes what the events of the year offer: dotnet events.cs
// Each has a currency of its own or gives things by their worth, which grows from step to step. When they run stands in event_times.csv.
using System.Globalization;
using System.Runtime.CompilerServices;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
const string Reward = "res_type,res_id,res_value";
const string Store = "price,android_package_name,vip_point";

// Worth 1 is a few minutes of play, worth 10 a lucky evening.
string[] gifts =
[
    "Money,0,2000", "Money,3,30", "Money,4,1", "EnhanceCrystal,2,2", "Money,1,30", "EnhanceCrystal,3,2", "Money,5,1", "RandomItem,13,1", "Money,1,120", "Money,5,3", "RandomItem,14,1",
];
string[] packNames = ["event_pack_small", "event_pack_full", "event_pack_great", "event_pack_whole"];
(double Price, int Vip, int Worth)[] prices = [(0.99, 10, 1), (4.99, 50, 5), (9.99, 100, 11), (19.99, 200, 24)];

// A reward for each day.
foreach (var (file, days, title, price) in new[]
{
    ("event_check_in", 7, "event_check_in_title", 0), ("event_christmas_check_in", 7, "", 0), ("event_halloween_check_in", 7, "", 20), ("event_new_year_check_in", 7, "", 0),
    ("event_lunar_new_year_check_in", 7, "", 20), ("event_valentine_check_in", 7, "", 0), ("event_easter_check_in", 7, "", 20), ("event_new_server_check_in", 14, "", 0),
})
    Write(file, $"data_id,title,event_money_type,event_money_value,day_number,{Reward}", Steps(days, day => $"{Once(day, $"1,{title},{(price > 0 ? $"Gem,{price}" : ",")}", 3)},{day},{Gift(day, days)}"));

// A reward for each step on a way.
foreach (var (file, column, steps, first, growth) in new[]
{
    ("event_accumulation_1", "vip_point", 8, 20, 1.9), ("event_accumulation_2", "day_number", 7, 1, 1), ("event_weekly_challenge", "day", 5, 1, 1),
    ("event_spend_gem", "id,gem_spent", 8, 100, 1.8), ("event_three_day", "id,point", 9, 1, 1), ("event_glory_week", "id,required_event_point", 8, 20, 1.7), ("event_enhance_gear", "id,point", 8, 20, 1.7), ("event_lucky_day", "id", 7, 0, 1), ("event_7_day_big_reward", "id", 7, 1, 1),
})
    Write(file, $"data_id,{column},{Reward}", Steps(steps, step =>
    {
        var required = growth > 1 ? Math.Round(first * Math.Pow(growth, step - 1) / 10) * 10 : first + step - 1;
        return $"{Once(step, "1")},{(column.StartsWith("id,") ? $"{step},{required}" : required)},{Gift(step, steps)}";
    }));
Write("event_online", $"data_id,id,day,total_time,{Reward}",
    from day in Enumerable.Range(0, 3)
    from step in Enumerable.Range(1, 4)
    let id = day * 4 + step
    select $"{Once(id, "1")},{id},{day},{step * step * 300},{Gift(step, 4)}");
Write("event_golden_time", $"data_id,id,day,time_start,duration,{Reward}",
    from day in Enumerable.Range(0, 3)
    from hour in new[] { 12, 19 }.Index()
    let id = day * 2 + hour.Index + 1
    select $"{Once(id, "1")},{id},{day},{hour.Item * 3600},7200,{gifts[3 + id % 4]}");

// A reward for each line of the board; the first is for the whole board.
foreach (var file in new[] { "event_bingo", "event_pet_bingo" }) Write(file, $"data_id,id,{Reward}", Steps(9, line => $"{Once(line, "1")},{line - 1},{(line == 1 ? gifts[^1] : gifts[line])}"));
Write("../pet_bingo/pet_bingo_reward", $"id,{Reward}", Steps(9, line => $"{line - 1},{(line == 1 ? "PetEgg,5,1" : gifts[line])}"));
// What is found on each map of an expedition.
Write("event_expedition_map_reward", $"data_id,id,{Reward}", Steps(4, map => $"{Once(map, "1")},{map},{Gift(map, 4)}"));
// What a run of survival and a war of guilds bring on the way.
Write("../survival/config/point_rewards", $"score,{Reward}", Steps(8, step => $"{1000 * step * (step + 1)},{Gift(step, 8)}"));
Write("../guild/data_1/common/guild_war_stage_reward", $"stage_id,{Reward}", Steps(10, stage => $"{stage},{Gift(stage, 10)}"));

// Quests, the harder ones with better rewards.
string[] quests =
[
    "CAMPAIGN_WIN,,10,1,quest_campaign,quest_campaign_win", "CAMPAIGN_KILL_ENEMY,,300,1,quest_enemy,quest_kill_enemy", "OPEN_GACHA,,3,1,quest_chest,quest_open_chest",
    "ITEM_ENHANCE_COUNT,,10,2,quest_enhance,quest_enhance", "DAILY_DUNGEON_WIN,,4,2,quest_dungeon,quest_dungeon_win", "COMPLETE_PLAY_ARENA,,8,2,quest_arena,quest_play_arena",
    "SPEND_MONEY,3,200,2,quest_stamina,quest_spend_money", "FRIEND_POINT_SEND,,15,1,quest_friend,quest_friend_point", "CAMPAIGN_WIN,,40,3,quest_campaign,quest_campaign_win",
    "CAMPAIGN_KILL_ENEMY,,1500,3,quest_enemy,quest_kill_enemy",
];
foreach (var (file, kinds) in new[]
{
    ("event_tarvern", ""), ("event_quest_enhance_gear", "ITEM"), ("event_arena_quest", "ARENA"), ("event_new_year_challenge", ""), ("event_lunar_new_year_daily_quest", ""),
    ("event_7_day_challenge", ""), ("event_new_server_quest", ""),
})
{
    var own = quests.Where(quest => quest.Split(',')[0].Contains(kinds)).ToArray();
    // Where there is one kind only, it is asked for more and more.
    var asked = own.Length > 1 ? own : [.. Enumerable.Range(1, 5).Select(step => own[0].Replace(own[0].Split(',')[2], $"{step * 5}"))];
    Write(file, $"data_id,event_money_type,event_money_value,id,type,target_id,required,star,icon,description,{Reward},premium_{Reward.Replace(",", ",premium_")}",
        asked.Index().Select(quest => $"{Once(quest.Index + 1, "1,Gem,10", 2)},{quest.Index + 1},{quest.Item},{Gift(quest.Index + 1, asked.Length)},{(kinds == "ARENA" ? gifts[6 + quest.Index % 4] : ",,")}"));
}

// Shops that take the currency of the event.
foreach (var (file, money) in new[] { ("event_celestial_haven_exchange", 42), ("event_new_year_store", 52), ("event_easter_shop", 130), ("event_gem_shop", 1), ("event_training", 1), ("event_expedition_shop", 105), ("event_shop_battle_pass", 104) })
    Write(file, $"data_id,id,limit,money_type,money_value,{Reward}", Steps(10, item =>
        $"{Once(item, "1")},{item},{(item > 7 ? 1 : 5)},{money},{(money == 1 ? 20 : 10) * item * (item + 1) / 2},{gifts[item]}"));

// Wheels: most turns bring the money of the event.
Write("event_celestial_haven", $"data_id,event_money_type,event_money_value,id,rate,{Reward}",
    new[] { (24, "Money,42,10"), (18, "Money,0,2000"), (20, "Money,42,20"), (4, "Money,5,3"), (14, "Money,42,40"), (10, "Money,3,30"), (8, "Money,42,80"), (2, gifts[^1]) }
        .Index().Select(slot => $"{Once(slot.Index + 1, "1,Gem,30", 2)},{slot.Index + 1},{slot.Item.Item1},{slot.Item.Item2}"));

// Packs of the store: four sizes, and a free one where the event has it.
foreach (var (file, theme, sizes, isFree) in new[]
{
    ("event_weekly_shop", "weekly", 3, true), ("event_suit_up", "suit", 1, false), ("event_raredu_bundle", "raredu", 3, false), ("event_videvu_shop", "videvu", 3, false),
    ("event_new_year_bundle", "new_year", 4, false), ("event_lunar_new_year_bundle", "lunar", 4, false), ("event_halloween_bundle", "halloween", 4, true),
    ("event_halloween_collection_bundle", "pumpkin", 3, true), ("event_christmas_bundle", "christmas", 4, false), ("event_valentine_daily_offer", "valentine", 2, true),
    ("event_valentine_exclusive_skin", "valentine_skin", 2, false), ("event_easter_check_in_bundle", "easter", 1, false), ("event_easter_card_bundle", "easter_card", 1, false),
    ("event_arena_card", "arena_card", 1, false), ("event_gem_offer", "gem_offer", 3, false), ("event_key_offer", "key_offer", 3, false), ("event_enhance_offer", "enhance_offer", 3, false),
    ("event_expedition_offer", "expedition_offer", 3, false), ("event_new_server_offer", "new_server", 4, false), ("event_new_hero_offer", "new_hero", 3, false),
})
    Write(file, $"data_id,id,name,{Store},limit,profit,{Reward}", Packs(theme, sizes, isFree).Index().Select(row => $"{Once(row.Index + 1, "1")},{row.Item}"));
// Two weeks that come by turns: one for the forge, one for the chests.
Write("event_bundle", $"data_id,id,name,{Store},limit,profit,{Reward}",
    from run in new[] { (Id: 3, Theme: "enhance_week"), (Id: 4, Theme: "gacha_week") }
    from row in Packs(run.Theme, 3, true).Index()
    select $"{Once(row.Index + 1, $"{run.Id}")},{row.Item}");
// The new year's fair: one currency or several for a thing, in the end for one of some costumes.
Write("event_lunar_new_year_gacha", $"data_id,id,money_type,money_value,money_type_0,money_value_0,money_type_1,money_value_1,{Reward},selection_{Reward.Replace(",", ",selection_")}",
[
    "1,1,52,10,,,,,EnhanceCrystal,4,3,,,", ",2,53,10,,,,,RandomItem,13,1,,,", ",3,54,10,,,,,Money,5,1,,,", ",4,52,15,53,15,54,15,RandomItem,14,1,,,", ",5,55,2,52,10,,,PetEgg,5,1,,,",
    .. new[] { 110, 112, 113, 114 }.Index().Select(costume => $",{(costume.Index == 0 ? "6,55,4" : ",,")},,,,,,,,Costume,{costume.Item},1"),
]);
// Banks that victories fill: each pack breaks a bigger one than the last. The bank of gems would fill in two evenings.
foreach (var (bank, money, sizes) in new[] { ("piggy_gem", 1, new[] { 200, 600, 1600 }), ("piggy_gold", 0, [40000, 120000, 400000]) })
    Write($"event_piggy_bank_{bank[6..]}", $"data_id,id,condition_value,{Store},profit,{Reward}",
        sizes.Index().Select(size => $"{Once(size.Index + 1, "1")},{size.Index + 1},{110104 + 100 * size.Index},{prices[size.Index].Price},{bank}_{size.Index + 1},{prices[size.Index].Vip},{200 + 100 * size.Index},Money,{money},{size.Item}"));
Write("event_piggy_bank_stage", "stage_id,gem,gold",
    from difficulty in Enumerable.Range(1, 3)
    from map in Enumerable.Range(1, 6)
    from stage in Enumerable.Range(1, 10)
    let worth = difficulty * 3 + map + (stage == 10 ? 6 : 0)
    select $"{(map > 3 ? 2 : 1) * 100000 + difficulty * 10000 + map * 100 + stage},{worth * 2},{worth * 400}");
// These are the same whenever they are there.
foreach (var (file, theme) in ((string, string)[])[("event_celestial_bundle", "celestial"), ("event_valentine_exclusive", "love"), ("../pet_bingo/pet_bingo_bundle_pack", "pet_bingo"),
             .. new[] { "videvu", "ruziro", "raredu", "zezozir", "rudevav", "dera_zududed" }.Select(hero => ($"../hero_boost/{hero}/bundle/hero_boost_{hero}_bundle", $"boost_{hero}"))])
    Write(file, $"id,name,{Store},limit,profit,{Reward}", Packs(theme, 3, false));

IEnumerable<string> Packs(string theme, int sizes, bool isFree)
{
    if (isFree) yield return $"100,event_pack_free,0,,0,1,0,{gifts[1]}";
    for (var size = 0; size < sizes; size++)
    {
        var (price, vip, worth) = prices[size];
        yield return $"{size + 1},{packNames[size]},{price},{theme}_{size + 1},{vip},{3 - size / 2},{200 + size * 100},Money,1,{worth * 100}";
        yield return $",,,,,,,{theme switch
        {
            "key_offer" or "gacha_week" => $"Money,5,{worth * 3}",
            "enhance_offer" or "enhance_week" or "suit" => $"EnhanceCrystal,{Math.Min(5, 3 + size)},{4 + worth / 2}",
            "pet_bingo" => $"PetEgg,{1 + size * 2},1",
            "valentine_skin" => $"Costume,{102 + size},1",
            "expedition_offer" => $"Money,105,{worth * 40}",
            _ => $"Money,5,{worth}",
        }}";
        yield return $",,,,,,,Money,0,{worth * 8000}";
    }
}

// The last step is the one to come for.
string Gift(int step, int steps) => gifts[step == steps ? ^1 : (step - 1) * (gifts.Length - 2) / Math.Max(1, steps - 1)];

// What belongs to the whole run stands in its first row.
static string Once(int row, string cells, int commas = 0) => row == 1 ? cells : new string(',', commas);

static IEnumerable<string> Steps(int count, Func<int, string> row) => Enumerable.Range(1, count).Select(row);

static void Write(string table, string columns, IEnumerable<string> rows)
{
    var file = Path.Combine(Folder(), table + ".csv");
    Directory.CreateDirectory(Path.GetDirectoryName(file)!);
    File.WriteAllLines(file, rows.Prepend(columns));
}

static string Folder([CallerFilePath] string here = "") => Path.GetDirectoryName(here)!;
