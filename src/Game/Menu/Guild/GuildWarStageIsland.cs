/*
 * Draws one stage of the guild war map. GuildWarMap calls Show for each stage at every refresh,
 * and each call sets the visuals again from the stage number and the progress of the war. Between
 * calls the island keeps only its stage number, which a click passes to Pressed so that the map
 * can select the stage.
 */
namespace Eightfold;

/// <summary>Island on the guild war map that stands for a stage: won, current, or not reached yet.</summary>
public sealed class GuildWarStageIsland : SceneComponent
{
    /// <summary>
    /// Islands alternate between a low and a high ground. The depth is how far the image reaches below the ground. The
    /// image of the current island is larger.
    /// </summary>
    private const float LowGroundY = 316, HighGroundY = 560, ImageDepth = 116, CurrentImageDepth = 170;

    private int _stage;

    public Action<int>? Pressed { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private UiTransform Ground { get; set; } = null!;
    [FromTemplate] private Image IslandImage { get; set; } = null!;
    [FromTemplate] private Image Banner { get; set; } = null!;
    [FromTemplate] private Image Badge { get; set; } = null!;
    [FromTemplate] private Text Number { get; set; } = null!;
    [FromTemplate] private SceneObject ClaimableChest { get; set; } = null!;
    [FromTemplate] private SceneObject ClaimedMark { get; set; } = null!;
    [FromTemplate] private SceneObject ProgressArea { get; set; } = null!;
    [FromTemplate] private Image ProgressRing { get; set; } = null!;

    /// <summary>Progress of the guild on the current stage.</summary>
    [FromTemplate] private Text ProgressText { get; set; } = null!;
    [FromTemplate] private SceneObject Hero { get; set; } = null!;
    [FromTemplate] private UiHeroFigure Figure { get; set; } = null!;
    [FromTemplate] private Image Bridge { get; set; } = null!;

    /// <param name="canFight">Whether the guild can fight now.</param>
    public void Show(int stage, int emblemId, PlayerEventGuildWar playerWar, bool canFight, bool isSelected, bool isLast)
    {
        _stage = stage;
        // Stages below the current one count as won. Once the guild has completed the last stage,
        // none is current: with 5 stages and a current id of 6, all five are won. Odd stages stand
        // on the high ground, so the path starts high.
        var (isWon, isCurrent, isHigh) = (stage < playerWar.War.CurrentStageId, stage == playerWar.War.CurrentStageId, stage % 2 == 1);
        Ground.AnchoredPosition = new(0, isHigh ? HighGroundY : LowGroundY);
        IslandImage.Sprite = World.Assets.Sprite(isWon ? "guild/isle_won" : isCurrent ? "guild/isle_now" : "guild/isle_dark");
        IslandImage.Rect.AnchoredPosition = new(0, isCurrent ? -CurrentImageDepth : -ImageDepth);
        // The sprites can differ in size, so the size is read after the new sprite is set.
        IslandImage.Rect.Size = new(IslandImage.Sprite!.Size.X, IslandImage.Sprite.Size.Y);
        Banner.Object.ActiveSelf = isWon;
        Banner.Sprite = IconHelper.GetGuildIcon(emblemId);
        Badge.Object.ActiveSelf = isWon || isCurrent;
        (Badge.Color, Number.Color) = isCurrent ? (TextColors.Gold, Color.Hex("#2A1606")) : (Color.Hex(isSelected ? "#5A76B8" : "#2B3450"), TextColors.Primary);
        Number.Content = $"{stage}";
        ClaimableChest.ActiveSelf = playerWar.CanClaimReward(stage);
        ClaimedMark.ActiveSelf = isWon && playerWar.ClaimedStageIds.Contains(stage);
        var progressPercent = playerWar.War.GetStagePercent(stage);
        // The progress shows only while the guild can fight; outside the war phase the current
        // island appears without it.
        ProgressArea.ActiveSelf = isCurrent && canFight;
        (ProgressRing.FillAmount, ProgressText.Content) = (progressPercent / GuildWar.MaxPercent, $"{(int)progressPercent}%");
        Hero.ActiveSelf = isCurrent;
        if (isCurrent) Figure.Show(DataAccountPlayer.PlayerHeroes!.GetFormation(TypeMode.GuildMode)[0].HeroId);
        Bridge.Object.ActiveSelf = !isLast;
        // The bridge leads to the next stage, which has the other height. Stage 1, if won, gets
        // "guild/bridge_down"; stage 2, if not won, gets "guild/bridge_up_dark".
        Bridge.Sprite = World.Assets.Sprite($"guild/bridge_{(isHigh ? "down" : "up")}{(isWon ? "" : "_dark")}");
    }

    /// <summary>
    /// Reads the stage at the time of the click, so one handler serves whichever stage was shown
    /// last.
    /// </summary>
    protected override void OnCreated() => Button.Clicked.Add(_ => Pressed?.Invoke(_stage));
}
