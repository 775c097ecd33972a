using Newtonsoft.Json.Linq;

namespace Eightfold;

/// <summary>What client and server count each on their own: it has to come to the same.</summary>
internal static class AccountComparison
{
    private const int MostTold = 4;

    /// <summary>In seconds since 1970; hardly anybody has so much of anything else.</summary>
    private const long FirstTime = 1_000_000_000;

    private const int LongestWay = 60;

    private static readonly (string Name, Func<IAccount, object> Of)[] Parts =
    [
        ("account", account => account.Info), ("heroes", account => account.Heroes), ("bag", account => account.Bag), ("pets", account => account.Pets),
        ("shop", account => account.Get<PlayerShop>()), ("adverts", account => account.Get<PlayerAds>()), ("gift", account => account.Get<PlayerDailyLogin>()),
        ("campaign", account => account.Get<PlayerCampaign>()), ("lands", account => Land.HeroLands.Select(land => land.RecordOf(account))),
        ("arena", account => account.Get<PlayerArena>()), ("tower", account => account.Get<PlayerTower>()),
        ("survival", account => account.Get<PlayerSurvival>()), ("gauntlet", account => account.Get<PlayerSurvival2>()),
        ("dungeons", account => account.Get<PlayerDailyDungeon>()), ("trial", BossTrialBattles.RecordOf),
        // How far the others are, only the server knows.
        ("claimed quests", account => account.Get<PlayerQuest>().QuestProgress.Ids(QuestState.Claimed).Order()),
        ("claimed achievements", account => account.Get<PlayerAchievement>().AchievementProgress.Ids(QuestState.Claimed).Order()),
        ("offers", account => (object[])
        [
            account.Get<PlayerFlashSale3>(), account.Get<PlayerFullSetOffer>(), account.Get<PlayerStarterPack2>(), account.Get<PlayerSkipAdOffer>(),
            account.Get<PlayerStarterWeapon>(), account.Get<PlayerSpecialOffer>(),
            account.Get<PlayerStarterPack>(), account.Get<PlayerStarterPackSkin>(), account.Get<PlayerHeroWeaponOffer>(),
            account.Get<PlayerDailyEnhanceOffer>(), account.Get<PlayerFlashSale>(), account.Get<PlayerLifetimePack>(),
        ]),
        ("mails", account => account.Get<PlayerMailbox>().PlayerMails.Select(mail => (mail.Id, mail.State))),
    ];

    /// <summary>Stamina comes back by itself, to one side a second before the other.</summary>
    private static readonly string Growing = $"account.7.{(int)MoneyType.Stamina}";

    /// <summary>Only the server writes down each login, and numbers the pieces of gear. When something came back last moves on by whole intervals.</summary>
    private static readonly string[] Different = ["account.16.", "account.9", "bag.0"];

    /// <summary>Each difference as its place in the record and both values.</summary>
    public static List<string> Between(IAccount one, IAccount other, RuleBook rules)
    {
        var (here, there) = (Values(one, rules), Values(other, rules));
        var differences = here.Keys.Union(there.Keys).Where(place => !IsSame(place, here.GetValueOrDefault(place), there.GetValueOrDefault(place)))
            .Select(place => $"{place} ({here.GetValueOrDefault(place, "none")}, {there.GetValueOrDefault(place, "none")})").ToList();
        return differences.Count > MostTold ? [.. differences.Take(MostTold), $"{differences.Count - MostTold} more"] : differences;
    }

    /// <summary>An answer is a while on its way: both sides write down when they did it.</summary>
    private static bool IsSame(string place, string? here, string? there) => here == there
        || long.TryParse(here, out var one)
            && long.TryParse(there, out var other)
            && Math.Abs(one - other) <= (place == Growing ? 1 : one > FirstTime ? LongestWay : 0);

    private static Dictionary<string, string> Values(IAccount account, RuleBook rules)
    {
        account.Info.Regenerate(rules);
        var values = new Dictionary<string, string>();
        foreach (var (name, of) in Parts) Add(JToken.Parse(Json.Write(of(account))), name, values);
        return values;
    }

    /// <summary>What was never held is as good as nothing.</summary>
    private static void Add(JToken part, string place, Dictionary<string, string> values)
    {
        if (part is JObject record) foreach (var (name, member) in record) Add(member!, $"{place}.{name}", values);
        else if (part is JArray list) for (var i = 0; i < list.Count; i++) Add(list[i], $"{place}.{i}", values);
        else if (part.ToString() is not ("" or "0" or "False") && !Array.Exists(Different, place.StartsWith)) values[place] = part.ToString();
    }
}
