namespace Eightfold;

/// <summary>Details of the selected eggs or pet food, with a button that hatches eggs or feeds a pet.</summary>
public sealed class PetItemPanel : SceneComponent
{
    private Resource _item = Resource.None;
    private PlayerHero _hero = null!;

    /// <summary>Eggs in the nest, the frontmost one last. They show how many the player has.</summary>
    [FromTemplate] private Image[] Eggs { get; set; } = [];
    [FromTemplate] private SceneObject Nest { get; set; } = null!;
    [FromTemplate] private Image Food { get; set; } = null!;
    [FromTemplate] private Text NameText { get; set; } = null!;
    [FromTemplate] private Text RarityText { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;

    /// <summary>Number of eggs to hatch.</summary>
    [FromTemplate] private CountSelector Count { get; set; } = null!;

    /// <summary>Amount that the player has.</summary>
    [FromTemplate] private Text OwnedAmount { get; set; } = null!;

    [FromTemplate] private Button UseButton { get; set; } = null!;
    [FromTemplate] private Text UseLabel { get; set; } = null!;

    private bool IsEgg => _item.Type == ResourceType.PetEgg;

    /// <param name="hero">Hero whose pet is fed first.</param>
    public void Show(Resource item, PlayerHero hero)
    {
        var isSame = item.Type == _item.Type && item.Id == _item.Id && item.Value == _item.Value;
        (_item, _hero) = (item, hero);
        var record = ItemRecords.Find(item.Type, item.Id)!;
        (Nest.ActiveSelf, Food.Object.ActiveSelf, Count.Object.ActiveSelf) = (IsEgg, !IsEgg, IsEgg);
        var sprite = IconHelper.GetIcon(item)?.Enlarged(4);
        Food.Sprite = sprite;
        foreach (var (i, egg) in Eggs.Index())
        {
            egg.Sprite = sprite;
            egg.Object.ActiveSelf = Eggs.Length - i <= item.Value;
        }
        (NameText.Content, NameText.Color) = (record.Name, ItemHelper.GetRarityColor(record.Rarity));
        (RarityText.Content, RarityText.Color) = (ItemHelper.GetRarityName(record.Rarity), NameText.Color);
        Description.Content = IsEgg ? record.Description : $"{record.Description}\n{UtilityGame.Format("food_gives".Localize(), record.Exp)}";
        OwnedAmount.Content = UtilityGame.Format("you_have".Localize(), item.Value);
        if (IsEgg && !isSame) Count.Init((int)Math.Min(item.Value, PetCare.MaxEggs));
        if (!IsEgg) UseLabel.Content = "feed".Localize();
        UseButton.Object.ActiveSelf = IsEgg || PetToFeed is not null;
    }

    protected override void OnCreated()
    {
        Count.Changed += count => UseLabel.Content = UtilityGame.Format("hatch_some".Localize(), count);
        UseButton.Clicked.Add(_ => Use());
    }

    /// <summary>Pet to feed: the hero's own, or else the best one that can still grow. Null if there is none.</summary>
    private Pet? PetToFeed => _hero.Pets
        .Concat(DataAccountPlayer.Account.Pets.UnassignedPets.BestFirst())
        .FirstOrDefault(pet => PetFeeding.CanLevelUp(pet, DataAccountPlayer.Rules));

    private void Use()
    {
        if (!IsEgg) ModulePanelEnhancePet.Open(PetToFeed!);
        else if (DataAccountPlayer.Account.Pets.IsFull(DataAccountPlayer.Rules)) Toasts.Show("no_room_for_pets".Localize());
        else
        {
            var egg = _item;
            PetHandler.OpenPetEgg(egg.Id, Count.Value, hatched => ModuleUIPetEggOpen.Open(hatched, egg));
        }
    }
}
