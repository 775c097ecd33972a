/*
 * Displays one buff card of an offer and passes on clicks. Show fills in the content and binds the
 * number key, while IsSelected changes only the highlight and the size. The card doesn't clear the
 * selection of other cards or react to its own click; the code that listens to Clicked has to do
 * so.
 */
namespace Eightfold;

/// <summary>Selectable buff card, in the colour of its rarity.</summary>
public sealed class Survival2CardElement : SceneComponent
{
    /// <summary>Scale of the selected card.</summary>
    private const float SelectedScale = 1.04f;

    /// <summary>Number in the offer, starting at 1. The number key selects the card.</summary>
    public int Number { get; private set; }

    public Listeners<Button> Clicked => Button.Clicked;

    /// <summary>
    /// Can only be set. The highlight switches at once, while the scale takes 0.15 seconds to
    /// follow.
    /// </summary>
    public bool IsSelected
    {
        set
        {
            Selected.ActiveSelf = value;
            Card.Transform.ScaleTo(value ? SelectedScale : 1, 0.15f).InRealTime();
        }
    }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private SceneObject Card { get; set; } = null!;
    [FromTemplate] private Image CardBg { get; set; } = null!;
    [FromTemplate] private Image Edge { get; set; } = null!;
    [FromTemplate] private Image BuffCardIcon { get; set; } = null!;
    [FromTemplate] private Text NameTxt { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private Text RarityText { get; set; } = null!;
    [FromTemplate] private SceneObject Selected { get; set; } = null!;
    [FromTemplate] private ModuleItemMoney Cost { get; set; } = null!;

    public void Show(BuffCard cardDetail, bool isPaid, int number)
    {
        Number = number;
        // Relies on the digit keys having consecutive values: number 2 gives D2. This holds for 1
        // to 9, as there is no digit key beyond D9.
        Button.ShortcutKeys = [(Key)((int)Key.D0 + number)];
        var color = ItemHelper.GetRarityColor(cardDetail.Rarity);
        (CardBg.Color, Edge.Color, RarityText.Color) = (color, color, color);
        BuffCardIcon.Sprite = World.Assets.Sprite($"icon_skill/{cardDetail.IconName}");
        NameTxt.Content = cardDetail.NameKey.Localize();
        Description.Content = string.Join('\n', cardDetail.Buff.GetDescription());
        // One diamond for each step of the rarity's numeric value, so a value of 3 gives three. A
        // negative value would throw.
        RarityText.Content = new string('◆', (int)cardDetail.Rarity);
        Cost.Object.ActiveSelf = isPaid;
        // A free card keeps its old price text, which is hidden by the line above.
        if (isPaid) Cost.SetMoney(cardDetail.Cost);
    }
}
