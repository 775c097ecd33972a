namespace Eightfold;

/// <summary>Notifies its listeners once, when the player's hero enters an area of the map.</summary>
public sealed class HeroTrigger : SceneComponent
{
    public Listeners<PlayerController> Entered { get; } = new();

    protected override void OnContactBegin(Collider other)
    {
        if (other.Unit() is not PlayerController { IsActivePlayerHero: true } hero) return;
        Object.Get<Collider>()!.Enabled = false;
        Entered.Notify(hero);
    }
}
