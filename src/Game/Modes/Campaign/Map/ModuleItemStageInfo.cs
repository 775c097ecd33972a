/*
 * Fills the popup of one stage and starts its battle if the player has enough stamina. Show must
 * come before OnClickFight, because the price and the stage id are taken from the fields it sets.
 * The start is requested through CampaignHandler, and the battle begins only in the callback that
 * brings its battle id.
 */
namespace Eightfold;

/// <summary>What a stage asks, what it gives, and the way into it.</summary>
public sealed class ModuleItemStageInfo : AnimatorUGUIPanel
{
    private int _fullStageId;
    private StageReward _stage = null!;

    [FromTemplate] private Text TitleName { get; set; } = null!;
    [FromTemplate] private Text MapName { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private StageQuestRow[] QuestPanel { get; set; } = [];
    [FromTemplate] private ModuleShowRewards ModuleShowRewards { get; set; } = null!;
    [FromTemplate] private SceneObject FirstWin { get; set; } = null!;
    [FromTemplate] private Text FightStaminaText { get; set; } = null!;
    [FromTemplate] private UiTransform FightButton { get; set; } = null!;

    /// <summary>What beginners are shown.</summary>
    public UiTransform FightRect => FightButton;

    private Money Cost => new(MoneyType.Stamina, _stage.StaminaCost);

    public void Show(int fullStageId)
    {
        (_fullStageId, _stage) = (fullStageId, Loaders.StageReward.Get(fullStageId)!);
        var (_, _, map, stage) = CampaignHelper.ExpandFullStageId(fullStageId);
        var campaign = DataAccountPlayer.PlayerCampaign;
        var stars = campaign?.CampaignProcess.GetValueOrDefault(fullStageId) ?? 0;
        TitleName.Content = $"{"stage".Localize()} {map}–{stage}";
        MapName.Content = UtilityGame.GetMapName(map).ToUpper();
        Description.Key = _stage.DesMap;
        // The star value is a bit mask with one bit per quest: 5 is binary 101, so rows 0 and 2
        // are marked as done and row 1 isn't. QuestData needs at least as many entries as there
        // are rows, or the index is out of range.
        for (var i = 0; i < QuestPanel.Length; i++) QuestPanel[i].Show(_stage.QuestData[i], (stars >> i & 1) == 1);
        // An empty mask, also used when there is no campaign record, counts as not yet won. Only
        // then are the first-clear rewards combined with the repeatable ones.
        var isFirst = stars == 0;
        FirstWin.ActiveSelf = isFirst;
        ModuleShowRewards.GenerateRewards(isFirst ? UtilityGame.CombineResource([.. _stage.RepeatReward, .. _stage.FirstClearReward]) : _stage.RepeatReward);
        FightStaminaText.Content = $"{_stage.StaminaCost}";
        MapLevelManager.Prepare(fullStageId);
    }

    public void OnClickFight()
    {
        if (ResourcesUtil.Instance.IsEnough(Cost))
        {
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.StartGame);
            // Copied to a local so that the callback starts the stage that was clicked, even if
            // Show has changed the field by then.
            var stage = _fullStageId;
            CampaignHandler.StartCampaign(stage, isWatchAds: false, battleId =>
            {
                TutorialManagerNew.Instance.CompleteStep(TutorialManagerNew.STEP_CAMPAIGN_FOCUS_LAST_STEP);
                MapLevelManager.Instance.StartStage(stage, battleId);
                GameTracking.TrackEventStartStage(stage);
            });
            return;
        }
        MainMenuCanvas.Instance?.OpenPopupWithTopBar(MainMenuPanelType.ShopScreen);
        AndroidUtils.ShowToast(UtilityGame.Format(
            "warning_not_enough_resource".Localize(), UtilityGame.GetLocalizeFromType(TypeResources.Money, (int)MoneyType.Stamina)));
    }
}
