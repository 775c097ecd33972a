namespace Eightfold;

/// <summary>Details of an upgradeable skill or stat: values now and at the next level, and the price of the upgrade.</summary>
public sealed class GrowthBoard : SceneComponent
{
    private const float Faint = 0.35f;

    private CellList<GrowthLine> _lines = null!;

    /// <summary>Called with the number of levels to buy.</summary>
    public Action<int>? Wanted { get; set; }

    /// <summary>Buys one level.</summary>
    [FromTemplate] public Button UpgradeButton { get; private set; } = null!;

    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;
    [FromTemplate] private Text About { get; set; } = null!;
    [FromTemplate] private Transform Lines { get; set; } = null!;
    [FromTemplate] private Template LineTemplate { get; set; } = null!;

    /// <summary>Buttons for upgrading.</summary>
    [FromTemplate] private SceneObject Ways { get; set; } = null!;

    [FromTemplate] private Button TenButton { get; set; } = null!;
    [FromTemplate] private PriceLabel[] Prices { get; set; } = [];
    [FromTemplate] private PriceLabel[] TenPrices { get; set; } = [];

    /// <summary>Label and price on the button that buys ten levels.</summary>
    [FromTemplate] private Group Ten { get; set; } = null!;

    /// <summary>Message that replaces the buttons.</summary>
    [FromTemplate] private SceneObject Bar { get; set; } = null!;

    [FromTemplate] private Text BarText { get; set; } = null!;
    [FromTemplate] private Image BarIcon { get; set; } = null!;

    /// <param name="about">Description; empty if there is none.</param>
    public void Show(Sprite? icon, Color color, string title, string level, string about, IReadOnlyList<GrowthValue> lines)
    {
        (Icon.Sprite, Icon.Color) = (icon, color);
        (Title.Content, Level.Content, About.Content) = (title, level, about);
        About.Object.ActiveSelf = about.Length > 0;
        _lines.Show(lines, (line, value) => line.Show(value));
    }

    /// <param name="next">Change to the account for one more level, with its price.</param>
    /// <param name="ten">The same for ten levels.</param>
    /// <param name="isTenOpen">
    /// Whether the hero's level allows ten more levels. If not, the button is faded, but can still be pressed for an
    /// explanation.
    /// </param>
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

    /// <summary>Shows why no upgrade is possible. An empty reason hides the message, for skills that have no levels.</summary>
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
