namespace Eightfold;

/// <summary>Details of the selected eggs or pet food, with a button that hatches eggs or feeds a pet.</summary>
public sealed class PetLarder : SceneComponent
{
    private Resource _thing = Resource.None;
    private PlayerHero _hero = null!;

    /// <summary>Eggs in the nest, the frontmost one last. They show how many the player has.</summary>
    [FromTemplate] private Image[] Eggs { get; set; } = [];
    [FromTemplate] private SceneObject Nest { get; set; } = null!;
    [FromTemplate] private Image Food { get; set; } = null!;
    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private Text RarityText { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private ItemCount Count { get; set; } = null!;

    /// <summary>Amount that the player has.</summary>
    [FromTemplate] private Text Held { get; set; } = null!;

    [FromTemplate] private Button UseButton { get; set; } = null!;
    [FromTemplate] private Text UseLabel { get; set; } = null!;

    private bool IsEgg => _thing.Type == TypeResources.PetEgg;

    /// <param name="hero">Hero whose pet is fed first.</param>
    public void Show(Resource thing, PlayerHero hero)
    {
        var isSame = thing.Type == _thing.Type && thing.Id == _thing.Id && thing.Value == _thing.Value;
        (_thing, _hero) = (thing, hero);
        var kind = ItemRecords.Find(thing.Type, thing.Id)!;
        (Nest.ActiveSelf, Food.Object.ActiveSelf, Count.Object.ActiveSelf) = (IsEgg, !IsEgg, IsEgg);
        var picture = IconHelper.GetSpriteResource(thing)?.Enlarged(4);
        Food.Sprite = picture;
        foreach (var (i, egg) in Eggs.Index())
        {
            egg.Sprite = picture;
            egg.Object.ActiveSelf = Eggs.Length - i <= thing.Value;
        }
        (NameText.Content, NameText.Color) = (kind.Name, ItemHelper.GetRarityColor(kind.Rarity));
        (RarityText.Content, RarityText.Color) = (ItemHelper.GetRarityName(kind.Rarity), NameText.Color);
        Description.Content = IsEgg ? kind.Description : $"{kind.Description}\n{UtilityGame.Format("food_gives".Localize(), kind.Exp)}";
        Held.Content = UtilityGame.Format("you_have".Localize(), thing.Value);
        if (IsEgg && !isSame) Count.Init((int)Math.Min(thing.Value, PetCare.MaxEggs));
        if (!IsEgg) UseLabel.Content = "feed".Localize();
        UseButton.Object.ActiveSelf = IsEgg || Eater is not null;
    }

    protected override void OnCreated()
    {
        Count.Changed += count => UseLabel.Content = UtilityGame.Format("hatch_some".Localize(), count);
        UseButton.Clicked.Add(_ => Use());
    }

    /// <summary>Pet to feed: the hero's own, or else the best one that can still grow. Null if there is none.</summary>
    private Pet? Eater => _hero.Pets
        .Concat(DataAccountPlayer.Own.Pets.AllPets.BestFirst())
        .FirstOrDefault(pet => PetFeeding.CanGrow(pet, DataAccountPlayer.Rules));

    private void Use()
    {
        if (!IsEgg) ModulePanelEnhancePet.Open(Eater!);
        else if (DataAccountPlayer.Own.Pets.IsFull(DataAccountPlayer.Rules)) AndroidUtils.ShowToast("no_room_for_pets".Localize());
        else
        {
            var egg = _thing;
            PetHandler.OpenPetEgg(egg.Id, Count.Value, hatched => ModuleUIPetEggOpen.Open(hatched, egg));
        }
    }
}
