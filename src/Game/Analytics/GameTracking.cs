using System.Globalization;

namespace Eightfold;

/// <summary>Notes what players do, and who they are.</summary>
public static class GameTracking
{
    /// <summary>The one harder stage whose start is worth knowing.</summary>
    private const int FirstHardChallenge = 120107;

    private static IAnalytics Analytics => World.Device.Services.Analytics;

    public static void SetProperty(string name, IFormattable value) =>
        Analytics.SetUserProperty(name, value.ToString(null, CultureInfo.InvariantCulture));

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
        foreach (var money in (MoneyType[])[MoneyType.Gold, MoneyType.Gem, MoneyType.Stamina])
        {
            var name = money.ToString().ToLowerInvariant();
            SetProperty($"money_achieve_{name}", statistics.MoneyEarn.GetValueOrDefault(money));
            SetProperty($"money_spend_{name}", statistics.MoneySpend.GetValueOrDefault(money));
        }
        SetProperty("session_play", statistics.NumberLoginTime);
        SetProperty("iap_count", statistics.NumberPurchase);
        SetProperty("number_ads", statistics.NumberWatchRewardAds);
        SetProperty("revenue", statistics.Revenue);
    }

    /// <summary>Somebody is known by his account there.</summary>
    public static void FacebookLogin() => Analytics.Note("af_fb_login");

    /// <summary>Somebody wants to play.</summary>
    public static void TabToPlay() => Analytics.Note("tab_to_play");

    /// <summary>A battle of the campaign begins.</summary>
    public static void TrackEventStartStage(int fullStageId)
    {
        SetProperty("stage_last", fullStageId);
        if (CampaignHelper.ExpandFullStageId(fullStageId).Difficulty == DifficultLevel.Normal || fullStageId == FirstHardChallenge)
            Analytics.Note($"Start_stage_{fullStageId}");
    }

    /// <summary>Who has won his first stage knows how to play.</summary>
    public static void TutorialComplete() => Analytics.Note("af_tutorial_completion", ("success", "true"));

    /// <param name="category">The screen that the button belongs to; "all" for what every screen has.</param>
    public static void ButtonClick(string category, string name, int id) =>
        Analytics.Note("button_click", ("category", category), ("name", name), ("id", id));

    /// <summary>Somebody looks for more gems.</summary>
    public static void TrackEventAddingGem() => Analytics.Note("add_gem");
}
