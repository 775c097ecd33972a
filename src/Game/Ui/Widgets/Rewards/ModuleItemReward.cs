using System.Numerics;

namespace Eightfold;

/// <summary>Cell for a reward or a required item, with its icon and amount.</summary>
public class ModuleItemReward : SceneComponent
{
    private IDisposable? _clickSubscription;

    /// <summary>Format of the amount, in which {0} is the number.</summary>
    public string AmountFormat { get; set; } = "{0}";

    /// <summary>Whether items that don't stack show their name in place of an amount.</summary>
    public bool ShowsNames { get; set; } = true;

    /// <summary>Whether the icon is larger than normal and needs twice the resolution.</summary>
    public bool IsLarge { get; set; }

    /// <summary>Text in place of the amount, until another item is shown.</summary>
    public string Caption { set => Value.Content = value; }

    public Resource Entry { get; private set; } = Resource.None;

    /// <summary>Glow of a claimable reward, behind all other elements.</summary>
    [FromTemplate] protected RarityLight? Fx { get; set; }

    protected RarityType Rarity => ItemHelper.GetRarity(Entry.Type, Entry.Id);

    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Image BgFrame { get; set; } = null!;
    [FromTemplate] protected Text Value { get; set; } = null!;
    [FromTemplate] private Text? FullName { get; set; }
    [FromTemplate] protected SceneObject Claimed { get; set; } = null!;
    [FromTemplate] private Button IconButton { get; set; } = null!;

    public void InitData(Resource item)
    {
        Entry = item;
        var rarity = Rarity;
        Icon.Sprite = IsLarge ? IconHelper.GetIcon(item)?.Enlarged(2) : IconHelper.GetIcon(item);
        IconOverlays.Show(Icon, item);
        BgFrame.Sprite = ItemHelper.GetFrame(rarity);
        Value.Color = rarity == RarityType.None ? Color.White : ItemHelper.GetRarityColor(rarity);
        ShowAmount(item.Value);
        if (FullName.OrNull() is { } name) name.Content = ItemTexts.GetName(item.Type, item.Id);
    }

    /// <param name="isClaimed">Whether the player already has the reward.</param>
    public void InitData(Resource item, string amountFormat, bool isClaimed)
    {
        AmountFormat = amountFormat;
        Claimed.ActiveSelf = isClaimed;
        InitData(item);
    }

    /// <summary>Sets the click handler, in place of any previous one.</summary>
    public void SetOnClick(Action<ModuleItemReward> onClick)
    {
        _clickSubscription?.Dispose();
        _clickSubscription = IconButton.Clicked.Add(_ => onClick(this));
    }

    public void SetGrayScale(bool value) => Icon.Material = value ? World.Assets.Get<Material>("grey") : null;

    /// <summary>Changes the amount with a counting animation. It runs in real time, also while the game is paused.</summary>
    public void AnimateAmount(long newValue, float duration, float delay = 0)
    {
        var previousAmount = Entry.Value;
        Entry = new Resource(Entry.Type, Entry.Id, newValue);
        Object.AnimateNumber(previousAmount, newValue, duration, value => ShowAmount((long)value)).InRealTime().Delay(delay);
    }

    /// <summary>Fades the cell in after a delay, and counts up to the amount.</summary>
    public void Appear(float delay)
    {
        const float fadeSeconds = 0.25f, countSeconds = 0.5f, initialScale = 1.35f;
        var group = Object.GetOrAdd<UiGroup>();
        group.Alpha = 0;
        group.FadeTo(1, fadeSeconds).InRealTime().Delay(delay);
        Object.Transform.ScaleTo(1, fadeSeconds).From(new Vector3(initialScale)).InRealTime().Delay(delay);
        Object.AnimateNumber(0, Entry.Value, countSeconds, value => ShowAmount((long)value)).InRealTime().Delay(delay);
    }

    protected override void OnCreated() => Fx.OrNull()?.Transform.SetAsFirstSibling();

    private void ShowAmount(long amount) => Value.Content =
        Entry.Type is ResourceType.Hero or ResourceType.Equipment or ResourceType.Costume or ResourceType.Pet
            ? ShowsNames ? ItemTexts.GetName(Entry.Type, Entry.Id) : ""
            : DataAccountPlayer.Account.Heroes.IsWastedExp(Entry) ? TextKeys.MAX.Localize()
            : UtilityGame.Format(AmountFormat, UtilityGame.AbbreviateWithDecimals((float)amount));
}
