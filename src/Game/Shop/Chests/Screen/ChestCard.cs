using System.Numerics;

namespace Eightfold;

/// <summary>Card with an item from a chest, face down until the player turns it. The back shows whether the item is at least legendary.</summary>
public sealed class ChestCard : SceneComponent
{
    private const float FlightSeconds = 0.45f;
    private const float TurnSeconds = 0.16f;
    private const float ShakeSeconds = 0.35f;

    /// <summary>Delay before a press opens the item's details, so that a double click doesn't.</summary>
    private const float DetailsDelaySeconds = 0.5f;

    private IInventoryEntry _item = Resource.None;
    private float _scale;
    private double _detailsAllowedAt;

    /// <summary>Called when the card is face up.</summary>
    public Action? Turned { get; set; }

    public bool IsTurned { get; private set; }

    public bool IsAtLeastLegendary => Rarity >= RarityType.Legendary;

    public SoundClip? TurnSound { get; set; }
    public SoundClip? LegendaryTurnSound { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private UiTransform Body { get; set; } = null!;
    [FromTemplate] private Image Back { get; set; } = null!;
    [FromTemplate] private Image Face { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text ItemName { get; set; } = null!;

    /// <summary>Marks a weapon for a hero on the player's wish list.</summary>
    [FromTemplate] private SceneObject WishListMark { get; set; } = null!;

    [FromTemplate] private Image WishListPortrait { get; set; } = null!;
    [FromTemplate] private RarityLight Light { get; set; } = null!;

    private RarityType Rarity => ItemHelper.GetRarity(_item.GetResourceType(), _item.GetId());

    /// <summary>Starts the animation in which the card flies out of the chest.</summary>
    /// <param name="from">Position of the chest, relative to the centre of the screen.</param>
    public void Deal(IInventoryEntry item, Vector2 from, Vector2 to, float angle, float scale, float delay)
    {
        (_item, _scale, IsTurned) = (item, scale, false);
        var (type, id) = (item.GetResourceType(), item.GetId());
        Back.Sprite = World.Assets.Sprite(IsAtLeastLegendary ? "Shop/chests/back_gold" : "Shop/chests/back");
        Face.Sprite = World.Assets.Sprite($"Shop/chests/card_{Math.Max(1, (int)Rarity)}");
        Icon.Sprite = IconHelper.GetIcon(type, id)?.Enlarged(2);
        ItemName.Content = ItemTexts.GetName(type, id);
        ItemName.Color = ItemHelper.GetRarityColor(Rarity);
        var hero = type == ResourceType.Equipment ? ItemRecords.Find(type, id)!.RequiredHeroId : -1;
        WishListMark.ActiveSelf = PlayerContext.Local.Shop.WishListHeroes.Contains(hero);
        if (WishListMark.ActiveSelf) WishListPortrait.Sprite = HeroProfile.Of(hero).Icon;
        (Back.Object.ActiveSelf, Face.Object.ActiveSelf, Light.Object.ActiveSelf) = (true, false, false);

        Object.KillTweens();
        Body.LocalScale = Vector3.One;
        Rect.LocalEuler = new Vector3(0, 0, angle);
        Fly(0);
        Object.AnimateNumber(0, 1, FlightSeconds, Fly).Ease(Ease.OutCubic).Delay(delay);

        void Fly(float fraction)
        {
            Rect.AnchoredPosition = Vector2.Lerp(from, to, fraction);
            Rect.LocalScale = new Vector3(new Vector2(scale * (0.1f + 0.9f * fraction)), 1);
        }
    }

    /// <summary>Turns the card face up. Cards with legendary or rarer items shake first, and grow afterwards.</summary>
    public void Turn()
    {
        if (IsTurned) return;
        IsTurned = true;
        _detailsAllowedAt = World.Time.UnscaledNow + (IsAtLeastLegendary ? ShakeSeconds : 0) + DetailsDelaySeconds;
        Start(PlayTurn());
    }

    protected override void OnCreated() => Button.Clicked.Add(_ =>
    {
        if (!IsTurned) Turn();
        else if (World.Time.UnscaledNow >= _detailsAllowedAt) RewardDetails.ShowDetail(_item);
    });

    private IEnumerator<Wait> PlayTurn()
    {
        if (IsAtLeastLegendary)
        {
            Transform.SetAsLastSibling();
            Light.Show(Rarity);
            Rect.Shake(new Vector3(5, 5, 0), ShakeSeconds);
            yield return Wait.RealSeconds(ShakeSeconds);
        }
        Object.AnimateNumber(1, 0, TurnSeconds / 2, SetWidth);
        yield return Wait.RealSeconds(TurnSeconds / 2);
        (Back.Object.ActiveSelf, Face.Object.ActiveSelf) = (false, true);
        SoundManager.Instance.PlayClip(IsAtLeastLegendary ? LegendaryTurnSound : TurnSound);
        Object.AnimateNumber(0, 1, TurnSeconds, SetWidth).Ease(Ease.OutBack);
        if (IsAtLeastLegendary)
            Object.AnimateNumber(1, 1.18f, TurnSeconds * 2, growth => Rect.LocalScale = new Vector3(new Vector2(_scale * growth), 1)).Ease(Ease.OutBack);
        Turned?.Invoke();
    }

    private void SetWidth(float fraction) => Body.LocalScale = new Vector3(fraction, 1, 1);
}
