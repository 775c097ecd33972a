/*
 * Draws one stage of the guild war map and reports clicks with its stage number. Show compares the
 * stage with the guild's current one and derives the picture, banner, badge, hero and bridge from
 * the result, setting each of them anew so that an island can be drawn again for another state.
 * OnCreated passes the stage stored by Show to Picked.
 */
namespace Eightfold;

/// <summary>Island on the guild war map that stands for a stage: won, current, or not reached yet.</summary>
public sealed class GuildWarIsle : SceneComponent
{
    /// <summary>Two alternating heights of the ground, and how far the image extends below it. The current island's image is larger.</summary>
    private const float Low = 316, High = 560, Under = 116, UnderPresent = 170;

    private int _stage;

    public Action<int>? Picked { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private UiTransform Ground { get; set; } = null!;
    [FromTemplate] private Image Picture { get; set; } = null!;
    [FromTemplate] private Image Banner { get; set; } = null!;
    [FromTemplate] private Image Badge { get; set; } = null!;
    [FromTemplate] private Text Number { get; set; } = null!;
    [FromTemplate] private SceneObject Chest { get; set; } = null!;
    [FromTemplate] private SceneObject Done { get; set; } = null!;
    [FromTemplate] private SceneObject Ring { get; set; } = null!;
    [FromTemplate] private Image Share { get; set; } = null!;
    [FromTemplate] private Text Percent { get; set; } = null!;
    [FromTemplate] private SceneObject Hero { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPlayer Figure { get; set; } = null!;
    [FromTemplate] private Image Bridge { get; set; } = null!;

    /// <param name="isOpen">Whether the guild can fight now.</param>
    public void Show(int stage, int emblem, PlayerEventGuildWar own, bool isOpen, bool isPicked, bool isLast)
    {
        _stage = stage;
        // Odd stages stand high and even ones low. With current stage 5, stage 3 is won and high,
        // 5 is current and high, and 6 is not reached and low.
        var (isWon, isPresent, isHigh) = (stage < own.War.CurrentGuildStageId, stage == own.War.CurrentGuildStageId, stage % 2 == 1);
        Ground.AnchoredPosition = new(0, isHigh ? High : Low);
        Picture.Sprite = World.Assets.Sprite(isWon ? "guild/isle_won" : isPresent ? "guild/isle_now" : "guild/isle_dark");
        Picture.Rect.AnchoredPosition = new(0, isPresent ? -UnderPresent : -Under);
        // Must follow the choice of sprite, because the size is taken from it. A missing sprite
        // throws here.
        Picture.Rect.Size = new(Picture.Sprite!.Size.X, Picture.Sprite.Size.Y);
        Banner.Object.ActiveSelf = isWon;
        Banner.Sprite = IconHelper.GetGuildIconSprite(emblem);
        Badge.Object.ActiveSelf = isWon || isPresent;
        (Badge.Color, Number.Color) = isPresent ? (Ink.Gold, Color.Hex("#2A1606")) : (Color.Hex(isPicked ? "#5A76B8" : "#2B3450"), Ink.Bright);
        Number.Content = $"{stage}";
        Chest.ActiveSelf = own.CanClaimReward(stage);
        // A won stage whose reward hasn't been claimed shows no done mark.
        Done.ActiveSelf = isWon && own.ClaimedStageIds.Contains(stage);
        // The fill is the fraction of MaxPercent, while the text drops decimals: a share of 99.9
        // reads 99%.
        var share = own.War.GetStageCompletePercent(stage);
        Ring.ActiveSelf = isPresent && isOpen;
        (Share.Fill, Percent.Content) = (share / GuildWar.MaxPercent, $"{(int)share}%");
        Hero.ActiveSelf = isPresent;
        // Only the current island reads the formation, which must have at least one hero because
        // the first is shown.
        if (isPresent) Figure.Show(DataAccountPlayer.PlayerHeroes!.GetFormation(TypeMode.GuildMode)[0].HeroId);
        Bridge.Object.ActiveSelf = !isLast;
        // The bridge leads to the next stage, which has the other height. A won high island uses
        // guild/bridge_down, and a low one not yet won uses guild/bridge_up_dark.
        Bridge.Sprite = World.Assets.Sprite($"guild/bridge_{(isHigh ? "down" : "up")}{(isWon ? "" : "_dark")}");
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => Picked?.Invoke(_stage));
}
