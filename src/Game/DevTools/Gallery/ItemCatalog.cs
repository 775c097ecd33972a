namespace Eightfold;

/// <summary>Catalogue of all items of a type, with icon, name and description.</summary>
public sealed class ItemCatalog : SceneComponent
{
    public TypeResources Type { get; set; }

    [FromTemplate] private Template Card { get; set; } = null!;

    protected override void OnCreated()
    {
        foreach (var id in GetIds())
        {
            var card = Card.Create(Transform);
            card.Name = $"{Type} {id}";
            card.Child("icon")!.Get<Image>()!.Sprite = Type == TypeResources.Pet
                ? IconHelper.GetIcon(new Pet { PetId = id })
                : IconHelper.GetIcon(Type, id);
            card.Child("title")!.Get<Text>()!.Content = GetName(id);
            card.Child("text")!.Get<Text>()!.Content = GetText(id);
        }
    }

    private IEnumerable<int> GetIds() => Type switch
    {
        TypeResources.Money => Enum.GetValues<MoneyType>().Cast<int>(),
        TypeResources.Hero => Enumerable.Range(0, PlayerHeroes.PlayableCount),
        TypeResources.HeroExp => Enumerable.Range(-1, 9),
        _ => ItemRecords.Of(Type)!.All.Select(record => record.Id),
    };

    /// <summary>In the game, gear and pets are described by their stats and skills instead.</summary>
    private string GetText(int id) => Type switch
    {
        TypeResources.Equipment => ItemRecords.Find(Type, id)!.Description,
        TypeResources.Pet => GameLoaders.PetActiveSkillDescription.Get(id)!.GetDescription(),
        _ => ItemTexts.GetDescription(Type, id),
    };

    /// <summary>Currencies that players never see have no name, so their enum name is shown.</summary>
    private string GetName(int id) => ItemTexts.GetName(Type, id) is { Length: > 0 } name
        ? name
        : Type == TypeResources.Money ? ((MoneyType)id).ToString() : "";
}
