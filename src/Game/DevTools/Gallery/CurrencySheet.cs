namespace Eightfold;

/// <summary>Shows every currency with its icon and words; one without a name goes by what code calls it.</summary>
public sealed class CurrencySheet : SceneComponent
{
    [FromTemplate] private Template Card { get; set; } = null!;

    protected override void OnCreated()
    {
        foreach (var type in Enum.GetValues<MoneyType>())
        {
            var card = Card.Create(Transform);
            card.Name = type.ToString();
            card.Child("icon")!.Get<Image>()!.Sprite = IconHelper.GetSpriteResource(TypeResources.Money, (int)type);
            var name = UtilityGame.GetLocalizeFromType(TypeResources.Money, (int)type);
            card.Child("title")!.Get<Text>()!.Content = name.Length > 0 ? name : type.ToString();
            card.Child("text")!.Get<Text>()!.Content = UtilityGame.GetDescriptionFromType(TypeResources.Money, (int)type);
        }
    }
}
