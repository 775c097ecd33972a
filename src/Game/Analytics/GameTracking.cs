using System.Globalization;

namespace Eightfold;

/// <summary>Notes what players do, and who they are.</summary>
public static class GameTracking
{
    /// <summary>The one harder stage whose start is worth knowing.</summary>
    private const int FirstHardChallenge = 120107;

    /// <summary>What is earned and spent of other kinds is nobody's question.</summary>
    private static readonly MoneyType[] Counted = [MoneyType.Gold, MoneyType.Gem, MoneyType.Stamina];

    private static IAnalytics Analytics => World.Device.Services.Analytics;

    public static void SetProperty(string name, IFormattable value) =>
        Analytics.SetUserProperty(name, value.ToString(null, CultureInfo.InvariantCulture));

    /// <summary>Some money came or went.</summary>
    /// <param name="way">"achieve" or "spend".</param>
    public static void SetMoney(string way, MoneyType money, Dictionary<MoneyType, long> sums)
    {
        if (Counted.Contains(money)) SetProperty($"money_{way}_{money.ToString().ToLowerInvariant()}", sums.GetValueOrDefault(money));
    }

    /// <summary>All that is known of the player once his account has come.</summary>
    public static void SetPropertyStart()
    {
        if (DataAccountPlayer.PlayerBasicInfo is not { } account) return;
        SetProperty("level", account.Level);
        SetProperty("created_timestamp", account.CreatedTime);
        Analytics.SetUserProperty("appsflyer_id", UtilityGame.GetAppsflyerId());
        if (NetworkController.ConnectionHandler is { } session)
        {
            SetProperty("player_id", session.PlayerId);
            SetProperty("server", session.ServerId);
        }
        if (DataAccountPlayer.PlayerCampaign is { } campaign)
        {
            SetProperty("stage_max", campaign.Stage);
            SetProperty("stage_last", campaign.LastStagePlay);
        }
        if (DataAccountPlayer.PlayerStatistics is not { } statistics) return;
        foreach (var money in Counted)
        {
            SetMoney("achieve", money, statistics.MoneyEarn);
            SetMoney("spend", money, statistics.MoneySpend);
        }
        SetProperty("session_play", statistics.NumberLoginTime);
        SetProperty("iap_count", statistics.NumberPurchase);
        SetProperty("number_ads", statistics.NumberWatchRewardAds);
        SetProperty("revenue", statistics.Revenue);
    }

    public static void Note(string happening, params ReadOnlySpan<(string Name, object Value)> details) => Analytics.Note(happening, details);

    /// <summary>Somebody is known by his account there.</summary>
    public static void FacebookLogin() => Analytics.Note("af_fb_login");

    /// <summary>Somebody wants to play.</summary>
    public static void TabToPlay() => Analytics.Note("tab_to_play");

    /// <summary>A battle of the campaign begins.</summary>
    public static void TrackEventStartStage(int fullStageId)
    {
        SetProperty("stage_last", fullStageId);
        NoteStage("Start", fullStageId);
    }

    /// <summary>A stage was won for the first time.</summary>
    /// <param name="next">The one that is open now.</param>
    public static void StageUnlocked(int fullStageId, int next)
    {
        SetProperty("stage_max", fullStageId);
        NoteStage("complete", fullStageId);
        Analytics.Note("af_stage_unlock", ("stage", next));
    }

    /// <summary>What became of a battle. Most of the harder stages are only fought by who knows the game.</summary>
    public static void NoteStage(string happening, int fullStageId)
    {
        if (CampaignHelper.ExpandFullStageId(fullStageId).Difficulty == DifficultLevel.Normal || fullStageId == FirstHardChallenge)
            Analytics.Note($"{happening}_stage_{fullStageId}");
    }

    /// <summary>Who has won his first stage knows how to play.</summary>
    public static void TutorialComplete() => Analytics.Note("af_tutorial_completion", ("success", "true"));

    /// <param name="category">The screen that the button belongs to; "all" for what every screen has.</param>
    public static void ButtonClick(string category, string name, int id) =>
        Analytics.Note("button_click", ("category", category), ("name", name), ("id", id));

    /// <summary>Somebody looks for more gems.</summary>
    public static void TrackEventAddingGem() => Analytics.Note("add_gem");
}
