/*
 * Shows a hero's banner, name, level and first pet, and reports a press on him to the owner of the
 * row. Show stores the hero for the button's handler, so it must run before a press can be passed
 * on.
 */
namespace Eightfold;

/// <summary>Hero to whom a pet can be assigned, with the pet that he has now.</summary>
public sealed class ModuleEquipPetElement : SceneComponent
{
    private PlayerHero _hero = null!;

    public Action<PlayerHero>? Pressed { get; set; }

    [FromTemplate] private Image Banner { get; set; } = null!;
    [FromTemplate] private Text HeroName { get; set; } = null!;
    [FromTemplate] private Text HeroLevel { get; set; } = null!;
    [FromTemplate] private InventoryCell PetSlot { get; set; } = null!;
    [FromTemplate] private Button SelectButton { get; set; } = null!;

    public void Show(PlayerHero hero)
    {
        _hero = hero;
        var info = HeroProfile.Of(hero.HeroId);
        (Banner.Sprite, HeroName.Content, HeroLevel.Content) = (info.Banner, info.GetLocalizedName(), $"{TextKeys.LEVEL.Localize()} {hero.Level}");
        if (hero.GetFirstPet() is { } pet) PetSlot.LoadItem(pet);
        else PetSlot.ShowEmpty();
    }

    /// <summary>
    /// The handler reads the callback and the hero at the press, so both can be replaced later
    /// without adding another handler. Without a callback, nothing happens.
    /// </summary>
    protected override void OnCreated() => SelectButton.Clicked.Add(_ => Pressed?.Invoke(_hero));
}
