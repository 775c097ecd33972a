namespace Eightfold;

/// <summary>Difficulty tab of a map: locked or unlocked, with a red dot if a star reward can be claimed.</summary>
public sealed class DifficultyTab : SceneComponent
{
    public DifficultyLevel Difficulty { get; set; }

    public Listeners<DifficultyLevel> Selected { get; } = new();

    [FromTemplate] private Toggle Toggle { get; set; } = null!;
    [FromTemplate] private SceneObject Lock { get; set; } = null!;
    [FromTemplate] private SceneObject RedDot { get; set; } = null!;

    public void Show(Land land, int mapId, DifficultyLevel selected)
    {
        Toggle.SetSilently(Difficulty == selected);
        Lock.ActiveSelf = !land.Progress.IsDifficultyUnlocked(mapId, Difficulty);
        RedDot.ActiveSelf = land.HasUnclaimedStarReward(CampaignHelper.GetFullMapId(mapId, Difficulty, land.Config.GetWorldOfMap(mapId)));
    }

    protected override void OnCreated() => Toggle.Clicked.Add(_ => Selected.Notify(Difficulty));
}
