namespace Eightfold;

/// <summary>A place of the map that the player's hero sets something off by walking into, once.</summary>
public sealed class HeroTrigger : SceneComponent
{
    public Listeners<PlayerController> Entered { get; } = new();

    protected override void OnContactBegin(Collider other)
    {
        if (other.Unit() is not PlayerController { IsPlayers: true } hero) return;
        Object.Get<Collider>()!.Enabled = false;
        Entered.Notify(hero);
    }
}
