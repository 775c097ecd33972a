namespace Eightfold;

/// <summary>Catalogue of all items of a type, with icon, name and description.</summary>
public sealed class ItemCatalog : SceneComponent
{
    public ResourceType Type { get; set; }

    [FromTemplate] private Template Card { get; set; } = null!;

    protected override void OnCreated()
    {
        foreach (var id in GetIds())
        {
            var card = Card.Create(Transform);
            card.Name = $"{Type} {id}";
            card.Child("icon")!.Get<Image>()!.Sprite = Type == ResourceType.Pet
                ? IconHelper.GetIcon(new Pet { PetId = id })
                : IconHelper.GetIcon(Type, id);
            card.Child("title")!.Get<Text>()!.Content = GetName(id);
            card.Child("text")!.Get<Text>()!.Content = GetDescription(id);
        }
    }

    private IEnumerable<int> GetIds() => Type switch
    {
        ResourceType.Money => Enum.GetValues<MoneyType>().Cast<int>(),
        ResourceType.Hero => Enumerable.Range(0, PlayerHeroes.PlayableCount),
        ResourceType.HeroExp => Enumerable.Range(-1, 9),
        _ => ItemRecords.Of(Type)!.All.Select(record => record.Id),
    };

    /// <summary>Returns a description. The game itself describes gear and pets by their stats and skills instead.</summary>
    private string GetDescription(int id) => Type switch
    {
        ResourceType.Equipment => ItemRecords.Find(Type, id)!.Description,
        ResourceType.Pet => GameAssetPaths.PetActiveSkillDescription.Get(id)!.GetDescription(),
        _ => ItemTexts.GetDescription(Type, id),
    };

    /// <summary>Currencies that players never see have no name, so their enum name is shown.</summary>
    private string GetName(int id) => ItemTexts.GetName(Type, id) is { Length: > 0 } name
        ? name
        : Type == ResourceType.Money ? ((MoneyType)id).ToString() : "";
}
