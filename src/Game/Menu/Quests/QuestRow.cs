namespace Eightfold;

/// <summary>What a quest asks for, how far it has come and what it brings. Then its reward is claimed, or a press leads to where it is done.</summary>
public sealed class QuestRow : SceneComponent, IGiftCell
{
    private const float ClaimedAlpha = 0.42f;

    private IEventStep _quest = null!;
    private MainMenuPanelType _place;

    public Action<IEventStep>? Claimed { get; set; }

    /// <summary>Of several that wait, the one that Enter claims.</summary>
    public bool IsFirst { set => ClaimButton.IsFirst = value; }

    public int Step => _quest.Id;

    public ModuleShowRewards Gift => Rewards;

    [FromTemplate] private Group Group { get; set; } = null!;
    [FromTemplate] private SceneObject Shine { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Task { get; set; } = null!;
    [FromTemplate] private SceneObject Way { get; set; } = null!;
    [FromTemplate] private ProgressBar Bar { get; set; } = null!;
    [FromTemplate] private Text Count { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private Button ClaimButton { get; set; } = null!;
    [FromTemplate] private Button GoButton { get; set; } = null!;
    [FromTemplate] private SceneObject Tick { get; set; } = null!;

    /// <summary>How hard it is, where players are told.</summary>
    [FromTemplate] private SceneObject[] Stars { get; set; } = [];

    /// <summary>What is claimed goes in light.</summary>
    [FromTemplate] private SceneObject Moment { get; set; } = null!;

    public void Show(BaseQuestData quest, QuestProgress progress)
    {
        var title = (quest as AchievementData)?.TitleKey;
        Show(quest, progress, quest.Required, title?.Localize() ?? quest.GetDescription(),
            IconHelper.GetQuestAchievementIcon(quest.IconName), QuestPlaces.Of(quest));
        Task.Object.ActiveSelf = title is not null;
        Task.Content = quest.GetDescription();
        // Once it is done, the button takes their place.
        for (var i = 0; i < Stars.Length; i++) Stars[i].ActiveSelf = GoButton.Object.ActiveSelf && i < (quest as EventQuestData)?.Star;
    }

    /// <summary>The same for whatever is reached by a number.</summary>
    /// <param name="place">Where one does what it asks for.</param>
    public void Show(IEventStep quest, QuestProgress progress, long required, string title, Sprite? icon, MainMenuPanelType place)
    {
        (_quest, _place) = (quest, place);
        var state = progress.State;
        Icon.Sprite = icon;
        Title.Content = title;
        Task.Object.ActiveSelf = false;
        Way.ActiveSelf = state == QuestState.Doing;
        Bar.SetInstantly(Math.Min(1, (float)progress.Progress / required));
        Count.Content = $"{UtilityGame.ConvertKMT(progress.Progress)}/{UtilityGame.ConvertKMT(required)}";
        Rewards.GenerateRewards(quest.Rewards);
        Group.Alpha = state == QuestState.Claimed ? ClaimedAlpha : 1;
        Shine.ActiveSelf = state == QuestState.Done;
        Tick.ActiveSelf = state == QuestState.Claimed;
        GoButton.Object.ActiveSelf = state == QuestState.Doing && place != MainMenuPanelType.None;
        ClaimButton.Object.ActiveSelf = !Tick.ActiveSelf && !GoButton.Object.ActiveSelf;
        ClaimButton.Interactable = state == QuestState.Done;
    }

    protected override void OnCreated()
    {
        ClaimButton.Clicked.Add(_ =>
        {
            Moment.Restart();
            Claimed?.Invoke(_quest);
        });
        GoButton.Clicked.Add(_ => QuestPlaces.Go(_place, _quest as BaseQuestData));
    }
}
