namespace Eightfold;

/// <summary>Lets its skeleton play one animation from the first frame on.</summary>
public sealed class PlayingAnimationSpine : SceneComponent
{
    public string AnimationName { get; set; } = "";

    public bool IsLoop { get; set; }

    protected override void OnFirstFrame()
    {
        var skeleton = Object.Get<Skeleton>()!;
        if (skeleton.Length(AnimationName) > 0) skeleton.Set(0, AnimationName, IsLoop);
    }
}
