namespace Eightfold;

/// <summary>Darkens the whole window, lets the scene change behind it, and rises on the new one.</summary>
public sealed class Curtain : SceneComponent
{
    /// <summary>It doesn't wait longer for what is still being drawn.</summary>
    private const float MostSecondsToPictures = 1;

    [FromTemplate] private Appearance Cloth { get; set; } = null!;

    /// <param name="change">Loads the next scene; called once nothing is seen of the old one.</param>
    /// <param name="isDark">Nothing is seen of it now.</param>
    public static void Fall(Action change, bool isDark = false)
    {
        // Who leaves a scene at once does it while the last one still rises.
        var curtain = World.Assets.Template("ui/menu/curtain")!.CreateInactive().Get<Curtain>()!;
        curtain.Object.PersistAcrossScenes();
        var seconds = curtain.Cloth.Seconds;
        if (isDark) curtain.Cloth.Seconds = 0;
        curtain.Object.ActiveSelf = true;
        curtain.StartForLife(curtain.Change(change, curtain.Cloth.Seconds));
        curtain.Cloth.Seconds = seconds;
    }

    private IEnumerator<Wait> Change(Action change, float seconds)
    {
        yield return Wait.RealSeconds(seconds);
        var before = World.Scenes.Current;
        change();
        yield return Wait.For(() => World.Scenes.Current != before);
        // The first frames of a scene are the slowest.
        yield return Wait.Frames(2);
        var start = World.Time.RealNow;
        yield return Wait.For(() => World.Assets.Atlas.IsComplete || World.Time.RealNow - start > MostSecondsToPictures);
        Cloth.Hide(Object.Destroy);
    }
}
