using System.Numerics;

namespace Eightfold;

/// <summary>Any map, for developers to walk about in. Nobody waits there but whom they call; nothing is won, and nobody stays down.</summary>
public sealed class ManagerMapTestingMode : ManagerModeBase
{
    private const float SecondsToRevival = 0.6f;

    protected override StageSpawn? Waves => null;

    public override void ReplayGame() => Leave(NameScene.MapTesting);

    protected override void OnCreated()
    {
        // The scene can also be tried by itself.
        if (HandOver.Map is null) HandOver.SaveDataMapTest("Arena_1");
        base.OnCreated();
    }

    protected override bool? Judge(bool isTimeOver) => null;

    protected override void WinGame() => GoOnPlaying();

    protected override void LoseGame() => GoOnPlaying();

    private void GoOnPlaying()
    {
        foreach (var enemy in Enemies)
            if (!enemy.State.IsDead) enemy.OnDead(Vector3.Zero);
        After(Wait.RealSeconds(SecondsToRevival), () => RevivePlayer(1));
    }
}
