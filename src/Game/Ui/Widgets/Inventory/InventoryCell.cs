namespace Eightfold;

/// <summary>Inventory cell: a piece of gear, a pet, a stack of resources, or empty.</summary>
public sealed class InventoryCell : SceneComponent
{
    private const float EmptyAlpha = 0.4f;

    private const float RepeatAccelerationDelaySeconds = 2;
    private const float InitialRepeatIntervalSeconds = 0.4f;
    private const float RepeatIntervalStepSeconds = 0.2f;
    private const float MinRepeatIntervalSeconds = 0.02f;

    private Action<InventoryCell>? _onClick;
    private bool _repeatsWhileHeld;
    private bool _hasRepeated;
    private Routine? _repeatRoutine;

    /// <summary>Entry in the cell; null for an empty cell.</summary>
    public IInventoryEntry? Entry { get; private set; }

    /// <summary>Screen that the cell belongs to.</summary>
    public IInventoryScreen? Screen { get; private set; }

    /// <summary>Whether the cell is shown grey, because its item can't be selected on this screen.</summary>
    public bool IsLocked { get; private set; }

    /// <summary>Whether new items are marked. Only for the player's own bag, because other lists also contain items of other players.</summary>
    public bool MarksNewItems { get; set; }

    /// <summary>Whether items that don't stack show their name in place of an amount.</summary>
    public bool ShowsName { get; set; }

    /// <summary>Whether an amount of 1 is hidden.</summary>
    public bool HidesSingleAmount { get; set; }

    /// <summary>Resolution of the icon as a multiple of the normal one, for cells that are larger than in the bag.</summary>
    public int IconResolution { get; set; } = 1;

    public bool IsSelected { get => Selected.ActiveSelf; set => Selected.ActiveSelf = value; }

    public bool IsEmpty => Entry is null;

    public EquipmentPiece? EquipmentPiece => Entry as EquipmentPiece;

    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Image Frame { get; set; } = null!;
    [FromTemplate] private Image Glow { get; set; } = null!;
    [FromTemplate] private Text AmountLabel { get; set; } = null!;
    [FromTemplate] private Text LevelLabel { get; set; } = null!;

    /// <summary>Red dot for a new item.</summary>
    [FromTemplate] private SceneObject New { get; set; } = null!;
    [FromTemplate] private SceneObject Padlock { get; set; } = null!;
    [FromTemplate] private SceneObject Selected { get; set; } = null!;
    /// <summary>Button that covers the whole cell.</summary>
    [FromTemplate] private Button Item { get; set; } = null!;

    /// <summary>Portrait of the only hero who can wear the item. Visible if the item can't be selected for that reason.</summary>
    [FromTemplate] private SceneObject? Owner { get; set; }

    /// <summary>Effect for an added item.</summary>
    [FromTemplate] private SceneObject? Appeared { get; set; }

    /// <summary>Effect for a removed item.</summary>
    [FromTemplate] private SceneObject? Removed { get; set; }

    /// <param name="screen">Screen that decides whether the item can be selected; null if it always can.</param>
    public void LoadItem(IInventoryEntry entry, IInventoryScreen? screen = null)
    {
        (Entry, Screen) = (entry, screen);
        Icon.Object.ActiveSelf = true;
        Frame.Color = Color.White;
        var icon = IconHelper.GetIcon(entry);
        Icon.Sprite = IconResolution > 1 ? icon?.Enlarged(IconResolution) : icon;
        IconOverlays.Show(Icon, entry);
        ShowRarity(ItemHelper.GetRarity(entry.GetResourceType(), entry.GetId()));
        AmountLabel.Content = FormatAmount(entry);
        Padlock.ActiveSelf = entry is EquipmentPiece { LockState: 1 };
        ShowNewMark();
        SetLocked(screen?.IsLockItem(this) ?? false);
        ShowOwner(IsLocked && screen!.ShowsRequiredHero && entry is EquipmentPiece { ItemInfo.RequiredHeroId: var heroId } ? heroId : -1);
    }

    /// <summary>Shows an empty cell.</summary>
    /// <param name="playsEffect">Whether to play the effect for a removed item.</param>
    public void ShowEmpty(bool playsEffect = false)
    {
        if (playsEffect) Removed.OrNull()?.Restart();
        Entry = null;
        ShowRarity(RarityType.None);
        Frame.Color = Color.White.Fade(EmptyAlpha);
        Icon.Object.ActiveSelf = New.ActiveSelf = Padlock.ActiveSelf = Selected.ActiveSelf = false;
        AmountLabel.Content = LevelLabel.Content = "";
        SetLocked(false);
        ShowOwner(-1);
    }

    /// <summary>Plays the effect for an added item.</summary>
    public void ShowItemAppearEffect() => Appeared.OrNull()?.Restart();

    /// <summary>Fades the icon and frame out, or in again.</summary>
    public void Fade(bool isFadeOut, float seconds)
    {
        Icon.FadeTo(isFadeOut ? 0 : 1, seconds);
        Frame.FadeTo(isFadeOut ? 0 : 1, seconds);
    }

    /// <summary>Updates the cell after its entry has changed.</summary>
    public void Refresh()
    {
        if (Entry is { } entry) LoadItem(entry, Screen);
    }

    /// <summary>Sets the click handler, in place of any previous one.</summary>
    /// <param name="repeatsWhileHeld">
    /// Whether holding the cell down repeats the click, faster after a while. In an inventory, this stops as soon as a
    /// click takes nothing from the stack.
    /// </param>
    public void SetOnClick(Action<InventoryCell>? onClickCallback, bool repeatsWhileHeld = false) =>
        (_onClick, _repeatsWhileHeld) = (onClickCallback, repeatsWhileHeld);

    public void SetLocked(bool value)
    {
        IsLocked = value;
        Icon.Material = Frame.Material = value ? World.Assets.Get<Material>("grey") : null;
    }

    /// <summary>Marks the item as seen.</summary>
    public void MarkSeen()
    {
        if (Entry is { } entry) NewItemBadges.Clear(entry);
        ShowNewMark();
    }

    protected override void OnCreated()
    {
        Item.Pressed.Add(_ => Press());
        Item.Released.Add(_ => _repeatRoutine?.Stop());
        Item.Clicked.Add(_ => Click());
    }

    /// <summary>Shows the mark of a new item in place of the level, which has the same corner.</summary>
    private void ShowNewMark()
    {
        New.ActiveSelf = MarksNewItems && Entry is { } entry && NewItemBadges.NeedsRedDot(entry);
        LevelLabel.Content = Entry is null || New.ActiveSelf ? "" : FormatLevel(Entry);
    }

    private void ShowRarity(RarityType rarity)
    {
        Frame.Sprite = ItemHelper.GetFrame(rarity);
        Glow.Object.ActiveSelf = rarity >= RarityType.Legendary;
        Glow.Color = AmountLabel.Color = rarity == RarityType.None ? Color.White : ItemHelper.GetRarityColor(rarity);
    }

    private void ShowOwner(int heroId)
    {
        if (Owner.OrNull() is not { } owner) return;
        owner.ActiveSelf = heroId >= 0;
        if (heroId >= 0) owner.Child("face")!.Get<Image>()!.Sprite = IconHelper.GetIcon(ResourceType.Hero, heroId);
    }

    /// <summary>
    /// Returns the text for the amount. For fragments, it includes the number that an item requires. Items that don't
    /// stack show their name, if enabled, or their unique id, if that is enabled for testing.
    /// </summary>
    private string FormatAmount(IInventoryEntry entry)
    {
        var (type, owned) = (entry.GetResourceType(), entry.GetAmount());
        if (entry is IHasUId unique && GameManager.Instance.ShowsItemIds) return unique.GetUId().ToString(Text.Culture);
        if (entry is IHasUId || type is ResourceType.Equipment or ResourceType.Costume or ResourceType.Hero)
            return ShowsName ? ItemTexts.GetName(type, entry.GetId()) : "";
        if (owned == 1 && HidesSingleAmount) return "";
        var amount = UtilityGame.AbbreviateWithDecimals((float)owned);
        if (!FragmentCosts.IsFragment(type)) return amount;
        var required = FragmentCosts.GetRequiredCount(ItemHelper.GetRarity(type, entry.GetId()));
        return required < 1 ? amount : owned < required ? $"{amount}/{required}" : $"<color={TextColors.Good}>{amount}</color>/{required}";
    }

    /// <summary>Returns the level, or the remaining attempts of an expedition map.</summary>
    private static string FormatLevel(IInventoryEntry entry) => entry switch
    {
        EquipmentPiece { Level: > 0 } equipment => $"+{equipment.Level}",
        Pet { Level: > 0 } pet => pet.Level.ToString(),
        ExpeditionMap map => $"{map.TriesLeft}/5",
        _ => "",
    };

    private void Press()
    {
        _hasRepeated = false;
        if (_repeatsWhileHeld) _repeatRoutine = Start(Repeat());
    }

    private void Click()
    {
        if (!_hasRepeated) _onClick?.Invoke(this);
    }

    private bool HasShrunkSince(IInventoryEntry? previous) => Entry is { } current && previous is not null
        && (current.GetResourceType(), current.GetId()) == (previous.GetResourceType(), previous.GetId()) && current.GetAmount() < previous.GetAmount();

    private IEnumerator<Wait> Repeat()
    {
        var start = World.Time.Now;
        for (var interval = InitialRepeatIntervalSeconds; ;)
        {
            yield return Wait.Seconds(interval);
            // The pointer may be beside the cell.
            if (Item.State != ControlState.Pressed) continue;
            _hasRepeated = true;
            var previous = Entry;
            _onClick?.Invoke(this);
            if (Screen is not null && !HasShrunkSince(previous)) yield break;
            if (World.Time.Now - start > RepeatAccelerationDelaySeconds) interval = MathF.Max(MinRepeatIntervalSeconds, interval - RepeatIntervalStepSeconds);
        }
    }
}
