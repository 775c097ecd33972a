using Raylib_cs;

namespace Eightfold.Bench;

/// <summary>Opens an empty window and closes it again. Baseline for the start-up time of the game.</summary>
internal static class EmptyWindow
{
    public const string Command = "empty-window";

    public static void Open()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.InitWindow(1600, 900, "empty");
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Raylib_cs.Color.Black);
        Raylib.EndDrawing();
        Raylib.CloseWindow();
    }
}
