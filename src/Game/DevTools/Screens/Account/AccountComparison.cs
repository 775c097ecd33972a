using Newtonsoft.Json.Linq;

namespace Eightfold;

/// <summary>Compares the account as the client has calculated it with the server's. Both apply the same rules, so they have to be equal.</summary>
internal static class AccountComparison
{
    private const int MaxShownDifferences = 4;

    /// <summary>Numbers above this are taken for Unix timestamps in seconds.</summary>
    private const long MinTimestamp = 1_000_000_000;

    private const int MaxDelaySeconds = 60;

    private static readonly (string Name, Func<IAccount, object> GetPart)[] Parts =
    [
        ("account", account => account.Info), ("heroes", account => account.Heroes), ("bag", account => account.Bag), ("pets", account => account.Pets),
        ("shop", account => account.Get<PlayerShop>()), ("ads", account => account.Get<PlayerAds>()), ("gift", account => account.Get<PlayerDailyLogin>()),
        ("campaign", account => account.Get<PlayerCampaign>()), ("lands", account => Land.HeroLands.Select(land => land.RecordOf(account))),
        ("arena", account => account.Get<PlayerArena>()), ("tower", account => account.Get<PlayerTower>()),
        ("survival", account => account.Get<PlayerSurvival>()), ("gauntlet", account => account.Get<PlayerSurvival2>()),
        ("dungeons", account => account.Get<PlayerDailyDungeon>()), ("trial", BossTrialBattles.RecordOf),
        // Only claimed quests are compared, because the client doesn't know the progress of the others.
        ("claimed quests", account => account.Get<PlayerQuest>().QuestProgress.GetIds(QuestState.Claimed).Order()),
        ("claimed achievements", account => account.Get<PlayerAchievement>().AchievementProgress.GetIds(QuestState.Claimed).Order()),
        ("offers", account => (object[])
        [
            account.Get<PlayerFlashSale3>(), account.Get<PlayerFullSetOffer>(), account.Get<PlayerStarterPack2>(), account.Get<PlayerSkipAdOffer>(),
            account.Get<PlayerStarterWeapon>(), account.Get<PlayerSpecialOffer>(),
            account.Get<PlayerStarterPack>(), account.Get<PlayerStarterPackSkin>(), account.Get<PlayerHeroWeaponOffer>(),
            account.Get<PlayerDailyEnhanceOffer>(), account.Get<PlayerFlashSale>(), account.Get<PlayerLifetimePack>(),
        ]),
        ("mails", account => account.Get<PlayerMailbox>().GeneralMails.Select(mail => (mail.Id, mail.State))),
    ];

    /// <summary>Path of the stamina. It may regenerate a second earlier on one side.</summary>
    private static readonly string StaminaPath = $"account.7.{(int)MoneyType.Stamina}";

    /// <summary>
    /// Values that may differ: the times of the last regeneration, and the last login and the last unique id of gear,
    /// which only the server writes.
    /// </summary>
    private static readonly string[] IgnoredPaths = ["account.16.", "account.9", "bag.0"];

    /// <summary>Returns each difference as the path of the value, with both values.</summary>
    public static List<string> FindDifferences(IAccount clientAccount, IAccount serverAccount, RuleBook rules)
    {
        var (clientValues, serverValues) = (CollectValues(clientAccount, rules), CollectValues(serverAccount, rules));
        var differences = clientValues.Keys.Union(serverValues.Keys)
            .Where(path => !IsSame(path, clientValues.GetValueOrDefault(path), serverValues.GetValueOrDefault(path)))
            .Select(path => $"{path} ({clientValues.GetValueOrDefault(path, "none")}, {serverValues.GetValueOrDefault(path, "none")})").ToList();
        return differences.Count > MaxShownDifferences ? [.. differences.Take(MaxShownDifferences), $"{differences.Count - MaxShownDifferences} more"]
            : differences;
    }

    /// <summary>Timestamps may differ by the network delay, and stamina by 1.</summary>
    private static bool IsSame(string path, string? clientValue, string? serverValue) => clientValue == serverValue
        || long.TryParse(clientValue, out var clientNumber)
            && long.TryParse(serverValue, out var serverNumber)
            && Math.Abs(clientNumber - serverNumber) <= (path == StaminaPath ? 1 : clientNumber > MinTimestamp ? MaxDelaySeconds : 0);

    private static Dictionary<string, string> CollectValues(IAccount account, RuleBook rules)
    {
        account.Info.Regenerate(rules);
        var values = new Dictionary<string, string>();
        foreach (var (name, getPart) in Parts) Add(JToken.Parse(Json.Write(getPart(account))), name, values);
        return values;
    }

    /// <summary>Missing values count as equal to 0, false and empty texts.</summary>
    private static void Add(JToken part, string path, Dictionary<string, string> values)
    {
        if (part is JObject record) foreach (var (name, member) in record) Add(member!, $"{path}.{name}", values);
        else if (part is JArray list) for (var i = 0; i < list.Count; i++) Add(list[i], $"{path}.{i}", values);
        else if (part.ToString() is not ("" or "0" or "False") && !Array.Exists(IgnoredPaths, path.StartsWith)) values[path] = part.ToString();
    }
}
