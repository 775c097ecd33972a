using System.Numerics;

namespace Eightfold;

/// <summary>Card with an item from a chest, face down until the player turns it. The back shows whether the item is at least legendary.</summary>
public sealed class CardGacha : SceneComponent
{
    private const float Flight = 0.45f;
    private const float Turning = 0.16f;
    private const float Breath = 0.35f;

    /// <summary>Delay before a press opens the item's details, so that a double click doesn't.</summary>
    private const float SecondsToSee = 0.5f;

    private ICellViewInventoryData _thing = Resource.None;
    private float _scale;
    private double _seenAt;

    /// <summary>Called when the card is face up.</summary>
    public Action? Turned { get; set; }

    public bool IsTurned { get; private set; }

    public bool IsGreat => Rarity >= RarityType.Legendary;

    public SoundClip? Sound { get; set; }
    public SoundClip? GreatSound { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private UiTransform Body { get; set; } = null!;
    [FromTemplate] private Image Back { get; set; } = null!;
    [FromTemplate] private Image Face { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text ThingName { get; set; } = null!;
    [FromTemplate] private SceneObject Wished { get; set; } = null!;
    [FromTemplate] private Image WishedHero { get; set; } = null!;
    [FromTemplate] private RarityLight Light { get; set; } = null!;

    private RarityType Rarity => ItemHelper.GetRarityByResource(_thing.GetTypeResource(), _thing.GetId());

    /// <summary>Starts the animation in which the card flies out of the chest.</summary>
    /// <param name="from">Position of the chest, relative to the centre of the screen.</param>
    public void Deal(ICellViewInventoryData thing, Vector2 from, Vector2 to, float angle, float scale, float delay)
    {
        (_thing, _scale, IsTurned) = (thing, scale, false);
        var (type, id) = (thing.GetTypeResource(), thing.GetId());
        Back.Sprite = World.Assets.Sprite(IsGreat ? "Shop/chests/back_gold" : "Shop/chests/back");
        Face.Sprite = World.Assets.Sprite($"Shop/chests/card_{Math.Max(1, (int)Rarity)}");
        Icon.Sprite = IconHelper.GetSpriteResource(type, id)?.Enlarged(2);
        ThingName.Content = ThingTexts.GetLocalizeFromType(type, id);
        ThingName.Color = ItemHelper.GetRarityColor(Rarity);
        var hero = type == TypeResources.Equipment ? ItemRecords.Find(type, id)!.RequiredHeroId : -1;
        Wished.ActiveSelf = PlayerContext.Local.Shop.WishListWeaponHeroes.Contains(hero);
        if (Wished.ActiveSelf) WishedHero.Sprite = HeroBannerInfo.Of(hero).Icon;
        (Back.Object.ActiveSelf, Face.Object.ActiveSelf, Light.Object.ActiveSelf) = (true, false, false);

        Object.KillTweens();
        Body.LocalScale = Vector3.One;
        Rect.LocalEuler = new Vector3(0, 0, angle);
        Fly(0);
        Object.Count(0, 1, Flight, Fly).Ease(Ease.OutCubic).Delay(delay);

        void Fly(float share)
        {
            Rect.AnchoredPosition = Vector2.Lerp(from, to, share);
            Rect.LocalScale = new Vector3(new Vector2(scale * (0.1f + 0.9f * share)), 1);
        }
    }

    /// <summary>Turns the card face up. Cards with rare items shake first, and then grow.</summary>
    public void Turn()
    {
        if (IsTurned) return;
        IsTurned = true;
        _seenAt = World.Time.RealNow + (IsGreat ? Breath : 0) + SecondsToSee;
        Start(TurnOver());
    }

    protected override void OnCreated() => Button.Clicked.Add(_ =>
    {
        if (!IsTurned) Turn();
        else if (World.Time.RealNow >= _seenAt) RewardDetails.ShowDetail(_thing);
    });

    private IEnumerator<Wait> TurnOver()
    {
        if (IsGreat)
        {
            Transform.SetAsLastSibling();
            Light.Show(Rarity);
            Rect.Shake(new Vector3(5, 5, 0), Breath);
            yield return Wait.RealSeconds(Breath);
        }
        Object.Count(1, 0, Turning / 2, Narrow);
        yield return Wait.RealSeconds(Turning / 2);
        (Back.Object.ActiveSelf, Face.Object.ActiveSelf) = (false, true);
        SoundManager.Instance.PlayAudioFile(IsGreat ? GreatSound : Sound);
        Object.Count(0, 1, Turning, Narrow).Ease(Ease.OutBack);
        if (IsGreat) Object.Count(1, 1.18f, Turning * 2, grown => Rect.LocalScale = new Vector3(new Vector2(_scale * grown), 1)).Ease(Ease.OutBack);
        Turned?.Invoke();
    }

    private void Narrow(float share) => Body.LocalScale = new Vector3(share, 1, 1);
}
