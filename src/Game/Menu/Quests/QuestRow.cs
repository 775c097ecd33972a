namespace Eightfold;

/// <summary>
/// Quest with its progress and rewards. One button claims the rewards; before that, another one opens the screen on
/// which the quest can be advanced.
/// </summary>
public sealed class QuestRow : SceneComponent, IRewardCell
{
    private const float ClaimedAlpha = 0.42f;

    private IEventStep _quest = null!;
    private PanelType _destination;

    public Action<IEventStep>? ClaimPressed { get; set; }

    /// <summary>Whether Enter claims this quest, when several are claimable.</summary>
    public bool IsDefault { set => ClaimButton.IsDefault = value; }

    public int StepId => _quest.Id;

    public ModuleShowRewards StepRewards => Rewards;

    [FromTemplate] private UiGroup Group { get; set; } = null!;
    [FromTemplate] private SceneObject ClaimableGlow { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text DescriptionText { get; set; } = null!;
    [FromTemplate] private SceneObject ProgressArea { get; set; } = null!;
    [FromTemplate] private ProgressBar Bar { get; set; } = null!;

    /// <summary>Current and required progress.</summary>
    [FromTemplate] private Text Count { get; set; } = null!;

    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private Button ClaimButton { get; set; } = null!;
    [FromTemplate] private Button GoButton { get; set; } = null!;
    [FromTemplate] private SceneObject ClaimedMark { get; set; } = null!;

    /// <summary>Difficulty of the quest, if it has one.</summary>
    [FromTemplate] private SceneObject[] DifficultyStars { get; set; } = [];

    /// <summary>Light effect that is played when the rewards are claimed.</summary>
    [FromTemplate] private SceneObject ClaimEffect { get; set; } = null!;

    public void Show(BaseQuestData quest, QuestProgress progress)
    {
        var title = (quest as AchievementData)?.TitleKey;
        Show(quest, progress, quest.RequiredProgress, title?.Localize() ?? quest.GetDescription(),
            IconHelper.GetQuestAchievementIcon(quest.IconName), QuestNavigation.GetScreen(quest));
        DescriptionText.Object.ActiveSelf = title is not null;
        DescriptionText.Content = quest.GetDescription();
        // The difficulty stars disappear on completion, because the claim button takes their place.
        for (var i = 0; i < DifficultyStars.Length; i++) DifficultyStars[i].ActiveSelf = GoButton.Object.ActiveSelf
            && i < (quest as EventQuestData)?.DifficultyStars;
    }

    /// <summary>Shows a quest or an event's milestone that requires a certain number.</summary>
    /// <param name="destination">Screen on which the player can make progress; None for no button.</param>
    public void Show(IEventStep quest, QuestProgress progress, long required, string title, Sprite? icon, PanelType destination)
    {
        (_quest, _destination) = (quest, destination);
        var state = progress.State;
        Icon.Sprite = icon;
        Title.Content = title;
        DescriptionText.Object.ActiveSelf = false;
        ProgressArea.ActiveSelf = state == QuestState.Doing;
        Bar.SetInstantly(Math.Min(1, (float)progress.Progress / required));
        Count.Content = $"{UtilityGame.AbbreviateWithDecimals(progress.Progress)}/{UtilityGame.AbbreviateWithDecimals(required)}";
        Rewards.ShowRewards(quest.Rewards);
        Group.Alpha = state == QuestState.Claimed ? ClaimedAlpha : 1;
        ClaimableGlow.ActiveSelf = state == QuestState.Done;
        ClaimedMark.ActiveSelf = state == QuestState.Claimed;
        GoButton.Object.ActiveSelf = state == QuestState.Doing && destination != PanelType.None;
        ClaimButton.Object.ActiveSelf = !ClaimedMark.ActiveSelf && !GoButton.Object.ActiveSelf;
        ClaimButton.Interactable = state == QuestState.Done;
    }

    protected override void OnCreated()
    {
        ClaimButton.Clicked.Add(_ =>
        {
            ClaimEffect.Restart();
            ClaimPressed?.Invoke(_quest);
        });
        GoButton.Clicked.Add(_ => QuestNavigation.Open(_destination, _quest as BaseQuestData));
    }
}
