namespace Eightfold;

/// <summary>Hatching screen: an egg shakes and breaks, and the new pet appears. Several pets hatch one after the other.</summary>
public sealed class ModuleUIPetEggOpen : UnanimatedPanel
{
    /// <summary>Duration of the shaking, and minimum time for which each pet is shown, so that none is skipped by accident.</summary>
    private const float ShakeSeconds = 1.8f, MinShownSeconds = 0.5f;

    private readonly Queue<Pet> _unhatched = [];
    private FullReward _rewards = new();
    private bool _canContinue;

    /// <summary>Real time at which the egg breaks.</summary>
    private double _breakTime;

    [FromTemplate] private Image Egg { get; set; } = null!;

    /// <summary>Texts and effects that accompany the shaking egg.</summary>
    [FromTemplate] private SceneObject ShakingEffects { get; set; } = null!;

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private SceneObject HatchingEffect { get; set; } = null!;

    /// <summary>The new pet and its details.</summary>
    [FromTemplate] private SceneObject NewPetView { get; set; } = null!;

    [FromTemplate] private PetFigure Pet { get; set; } = null!;
    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private Text RarityText { get; set; } = null!;
    [FromTemplate] private Text SkillText { get; set; } = null!;
    [FromTemplate] private RarityLight Light { get; set; } = null!;

    /// <summary>Number of eggs left to hatch.</summary>
    [FromTemplate] private Text EggsLeft { get; set; } = null!;

    /// <param name="egg">Egg item that was opened.</param>
    public static void Open(FullReward rewards, Resource egg)
    {
        if (MainMenuCanvas.Open<ModuleUIPetEggOpen>(PanelType.PetEggOpenPopup) is { } screen) screen.Begin(rewards, egg);
    }

    /// <summary>Called by a press anywhere: breaks the egg at once, starts with the next one, or closes the screen.</summary>
    public void Next()
    {
        if (!_canContinue) _breakTime = 0;
        else if (_unhatched.Count > 0) Start(Hatch());
        else Close();
    }

    /// <summary>Closes the screen. If pets were skipped, shows all new pets in the reward popup.</summary>
    public override void Close()
    {
        var isSkipped = _unhatched.Count > 0 || Egg.Object.ActiveSelf;
        base.Close();
        if (isSkipped) PopupManager.Instance.ShowRewardPopup(null, null, pets: _rewards.Pets);
    }

    private void Begin(FullReward rewards, Resource egg)
    {
        _rewards = rewards;
        _unhatched.Clear();
        // The strongest pet hatches last.
        foreach (var pet in rewards.Pets.WorstFirst()) _unhatched.Enqueue(pet);
        Egg.Sprite = IconHelper.GetIcon(egg)?.Enlarged(4);
        var prefix = ItemRecords.Find(egg.Type, egg.Id)!.OpenTextPrefix;
        Title.Content = $"{prefix}_title".Localize();
        Description.Content = $"{$"{prefix}_subtitle".Localize()}. {$"{prefix}_description".Localize()}";
        StopRoutines();
        Start(Hatch());
    }

    private IEnumerator<Wait> Hatch()
    {
        var pet = _unhatched.Dequeue();
        var record = ItemRecords.Find(ResourceType.Pet, pet.PetId)!;
        (_canContinue, Egg.Object.ActiveSelf, ShakingEffects.ActiveSelf, NewPetView.ActiveSelf, HatchingEffect.ActiveSelf) = (false, true, true, false, false);
        EggsLeft.Content = _unhatched.Count == 0 ? "" : UtilityGame.Format("eggs_left".Localize(), _unhatched.Count);
        Light.Show(record.Rarity);
        SoundManager.Instance.PlaySound(SoundType.OpenChest);
        _breakTime = World.Time.UnscaledNow + ShakeSeconds;
        yield return Wait.For(() => World.Time.UnscaledNow >= _breakTime);
        (Egg.Object.ActiveSelf, ShakingEffects.ActiveSelf, NewPetView.ActiveSelf, HatchingEffect.ActiveSelf) = (false, false, true, true);
        SoundManager.Instance.PlaySound(SoundType.ClaimReward);
        Pet.Show(pet);
        Pet.PlayHappyAnimation();
        (NameText.Content, NameText.Color) = (record.Name, ItemHelper.GetRarityColor(record.Rarity));
        (RarityText.Content, RarityText.Color) = (ItemHelper.GetRarityName(record.Rarity), NameText.Color);
        SkillText.Content = GameAssetPaths.PetActiveSkillDescription.Get(pet.PetId)!.GetDescription();
        yield return Wait.RealSeconds(MinShownSeconds);
        _canContinue = true;
    }
}
