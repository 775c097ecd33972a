namespace Eightfold;

/// <summary>Button of an arena rank in the achievements popup. A red dot marks a claimable reward, a tick a claimed one.</summary>
public sealed class ArenaRankCategoryButton : SceneComponent
{
    [FromTemplate] public Toggle Toggle { get; private set; } = null!;

    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private SceneObject ClaimableBadge { get; set; } = null!;
    [FromTemplate] private SceneObject Tick { get; set; } = null!;

    public void Show(RankCategory category, QuestState state)
    {
        Icon.Sprite = World.Assets.Sprite($"arena/rank_{(int)category}");
        Icon.Color = Color.White.Fade(state == QuestState.Doing ? 0.45f : 1);
        Label.Key = $"ranking_arena_{category.ToString().ToLowerInvariant()}";
        ClaimableBadge.ActiveSelf = state == QuestState.Done;
        Tick.ActiveSelf = state == QuestState.Claimed;
    }
}
