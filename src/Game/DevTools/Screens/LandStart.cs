/*
 * Creates buttons for the banners first, then for each land and those of its stages that have
 * rules. Open writes sample progress straight into the local account data before showing a panel.
 * Fight instead starts the stage through BoardLines.LetIn, and its callback prepares the heroes,
 * stage and team in that order before loading the land's scene.
 */
namespace Eightfold;

/// <summary>
/// Developer page that opens the heroes' lands, with some stages already won, and starts their battles with two heroes
/// of the required strength.
/// </summary>
public sealed class LandStart : SceneComponent
{
    /// <summary>
    /// With Won = 4 the sample covers FirstStage to FirstStage + 3.
    /// </summary>
    private const int Won = 4, Days = 7;

    private static readonly int[] Stages = [1, 5, 9, 10], Team = [0, 1];

    /// <summary>Popups that announce the lands and their heroes.</summary>
    private static readonly MainMenuPanelType[] Banners =
    [
        MainMenuPanelType.FrozenLandBannerPopup, MainMenuPanelType.RareduLandBannerPopup, MainMenuPanelType.RudevavLandBannerPopup,
        MainMenuPanelType.DeraZududedLandBannerPopup, MainMenuPanelType.RudevavUnlockHeroPopup, MainMenuPanelType.DeraZududedUnlockHeroPopup,
    ];

    [FromTemplate] private Template ButtonTemplate { get; set; } = null!;
    [FromTemplate] private Transform Lands { get; set; } = null!;

    protected override void OnFirstFrame()
    {
        // All banner buttons read "Banner"; only the object name tells them apart.
        foreach (var banner in Banners) Add($"{banner}", "Banner", () => MainMenuCanvas.Open(banner));
        foreach (var land in Land.All)
        {
            Add(land.Name, $"{land.Name}", () => Open(land, HubReturn.Of(land.ReturnScreens.Won)));
            // Combinations without rules are skipped and leave no gap, so the number of buttons
            // can differ between lands.
            foreach (var difficulty in Enum.GetValues<DifficultLevel>())
                foreach (var stage in Stages)
                    if (new LandStage(land, CampaignHelper.CollapseStageId(1, stage, difficulty, world: 1)) is { Rules: not null } place)
                        Add($"{land.Name}_{(int)difficulty}_{stage}", $"{(int)difficulty}: {stage}", () => Fight(place));
        }
    }

    /// <summary>
    /// The button's object name is separate from its label and includes land, difficulty and stage,
    /// which keeps it distinct where labels such as "0: 5" repeat between lands.
    /// </summary>
    private void Add(string name, string label, Action begin)
    {
        var button = ButtonTemplate.Create(Lands);
        button.Name = name;
        button.Child("label")!.Get<Text>()!.Content = label;
        button.Get<Button>()!.Clicked.Add(_ => begin());
    }

    /// <summary>
    /// Changes only data in memory, and must do so before the panel opens, since the panel is
    /// opened last to show the new record.
    /// </summary>
    private static void Open(Land land, MainMenuPanelType panel)
    {
        var record = new PlayerLand { BonusRewardClaimed = [CampaignConfig.FirstStage] };
        for (var stage = CampaignConfig.FirstStage; stage < CampaignConfig.FirstStage + Won; stage++)
        {
            // The mask alternates between 7 and 3, so results with three and with two bits set are
            // both on view. Each stage becomes claimable, while only the first is already claimed.
            record.AddCompleteCampaign(stage, questMask: stage % 2 == 0 ? 7 : 3);
            record.BonusRewardClaimable.Add(stage);
        }
        // Lands without a hero have a negative id. The unlock check prevents a second entry for a
        // hero the account already has.
        if (land.HeroId >= 0 && DataAccountPlayer.PlayerHeroes is { } heroes && !heroes.IsUnlock(land.HeroId)) heroes.Heroes.Add(new PlayerHero(land.HeroId));
        // A land with a live event stores the record there and gets an event time; otherwise the
        // record goes under the land's own part.
        if (land.Event is { } live)
        {
            live.Player = record;
            var now = GameManager.GetCurrentTime();
            // Makes the event active from now for 7 days, so the land counts as running whatever
            // times were stored before.
            DataAccountPlayer.PlayerEventTimes.EventTimes[live.Type] = new EventTime
            {
                EventType = live.Type, DataId = 1, StartTime = now, EndTime = now + Days * TimeHelper.SecondsInDay
            };
        }
        else DataAccountPlayer.PlayerHeroBoosts[land.Part] = record;
        MainMenuCanvas.Open(panel);
    }

    /// <summary>
    /// Requires a stage with rules, which the button loop guarantees; they set the strength of the
    /// heroes created below.
    /// </summary>
    private static void Fight(LandStage place) => BoardLines.LetIn(place.Land, () => new(place.Id), () =>
    {
        // The server ignores heroes that the account doesn't own.
        foreach (var hero in Team)
            if (DataAccountPlayer.PlayerHeroes?.IsUnlock(hero) == false) CheatDataHandler.ChangeThere(CheatDataType.ADD_HERO, hero, 1);
        place.HandOver(battleId: 0);
        // Replaces the whole play data, so nothing from an earlier battle carries over. It has to
        // be set before the scene is loaded.
        DataSceneManager.Instance.UserPlayData = new DataUserPlay { ListPlayerHero = [.. Team.Select(hero => TrainingAccount.Hero(hero, place.Rules!))] };
        World.Scenes.Load(place.Land.Scene.ToString());
    });
}
