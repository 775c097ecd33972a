using System.Globalization;

namespace Eightfold.Tests;

/// <summary>A <see cref="TestWorld"/> with the game's components, and with a fixed random seed.</summary>
public sealed class GameWorld : IDisposable
{
    private readonly TestWorld _world;

    /// <param name="hasDisplay">Whether images are rasterised, which takes most of the loading time of a scene.</param>
    public GameWorld(bool hasDisplay = false)
    {
        _world = new TestWorld(new NullGraphics { HasDisplay = hasDisplay });
        RandNumber.ResetRandom(1);
        World.Assets.Register(typeof(GameManager).Assembly);
        Cheats.IsDeveloperMode = true;
    }

    public List<string> LoggedProblems => _world.LoggedProblems;

    public ScriptedInput Input => _world.Input;

    /// <inheritdoc cref="TestWorld.BetweenFrames"/>
    public Action<int> BetweenFrames { set => _world.BetweenFrames = value; }

    public void Step(int frames = 1) => _world.Step(frames);

    /// <summary>Holds a key for a number of frames. Steps some more frames after its release.</summary>
    public void Press(Key key, int frames, int framesAfterRelease = 0)
    {
        Input.Hold(key);
        Step(frames);
        Input.Release(key);
        Step(framesAfterRelease);
    }

    public void StepUntil(Func<bool> condition) => _world.StepUntil(condition);

    public void Dispose()
    {
        _world.Dispose();
        DataAccountPlayer.Reset();
        ConnectionHandler.LogsInAutomatically = false;
        Text.Culture = CultureInfo.InvariantCulture;
    }
}
