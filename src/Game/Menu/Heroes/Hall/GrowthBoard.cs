namespace Eightfold;

/// <summary>What is about to grow: what it is now, what the next level would make of it, and what that costs.</summary>
public sealed class GrowthBoard : SceneComponent
{
    private const float Faint = 0.35f;

    private CellList<GrowthLine> _lines = null!;

    /// <summary>Told how many levels are wanted.</summary>
    public Action<int>? Wanted { get; set; }

    /// <summary>The way to the next level.</summary>
    [FromTemplate] public Button UpgradeButton { get; private set; } = null!;

    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;
    [FromTemplate] private Text About { get; set; } = null!;
    [FromTemplate] private Transform Lines { get; set; } = null!;
    [FromTemplate] private Template LineTemplate { get; set; } = null!;
    [FromTemplate] private SceneObject Ways { get; set; } = null!;
    [FromTemplate] private Button TenButton { get; set; } = null!;
    [FromTemplate] private PriceLabel[] Prices { get; set; } = [];
    [FromTemplate] private PriceLabel[] TenPrices { get; set; } = [];

    /// <summary>What is written on the way to ten levels.</summary>
    [FromTemplate] private Group Ten { get; set; } = null!;

    [FromTemplate] private SceneObject Bar { get; set; } = null!;
    [FromTemplate] private Text BarText { get; set; } = null!;
    [FromTemplate] private Image BarIcon { get; set; } = null!;

    /// <param name="about">Empty where the lines say it all.</param>
    public void Show(Sprite? icon, Color color, string title, string level, string about, IReadOnlyList<GrowthValue> lines)
    {
        (Icon.Sprite, Icon.Color) = (icon, color);
        (Title.Content, Level.Content, About.Content) = (title, level, about);
        About.Object.ActiveSelf = about.Length > 0;
        _lines.Show(lines, (line, value) => line.Show(value));
    }

    /// <param name="next">What one more level takes.</param>
    /// <param name="ten">The same for ten.</param>
    /// <param name="isTenOpen">Whether the hero's level allows so many at once; whoever presses all the same is told.</param>
    public void Offer(AccountChange next, AccountChange ten, bool isTenOpen)
    {
        (Ways.ActiveSelf, Bar.ActiveSelf) = (true, false);
        var isEnough = ResourcesUtil.Instance.IsEnough([.. next.Costs]);
        UpgradeButton.Interactable = TenButton.Interactable = isEnough;
        foreach (var price in Prices) price.Color = isEnough ? Ink.OnGold : Ink.Pale;
        Show(Prices, next);
        Show(TenPrices, ten);
        Ten.Alpha = isTenOpen ? 1 : Faint;
    }

    /// <summary>Says why there is nothing to buy; empty for what doesn't grow at all.</summary>
    public void Refuse(string reason, bool isHighest = false)
    {
        (Ways.ActiveSelf, Bar.ActiveSelf) = (false, reason.Length > 0);
        BarText.Content = isHighest ? $"<color={Ink.Good}>{reason}</color>" : reason;
        BarIcon.Sprite = World.Assets.Sprite(isHighest ? "common/glyph_check" : "common/glyph_lock");
    }

    private static void Show(PriceLabel[] prices, AccountChange deal)
    {
        for (var i = 0; i < prices.Length; i++) prices[i].Show(deal.Costs.ElementAtOrDefault(i));
    }

    protected override void OnCreated()
    {
        _lines = new CellList<GrowthLine>(LineTemplate, Lines);
        UpgradeButton.Clicked.Add(_ => Wanted?.Invoke(1));
        TenButton.Clicked.Add(_ => Wanted?.Invoke(10));
    }
}
