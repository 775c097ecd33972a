namespace Eightfold;

/// <summary>Short messages in the style of Android toasts, shown by the game itself.</summary>
public static class Toasts
{
    private const float ShortSeconds = 2;
    private const float LongSeconds = 3.5f;

    public static void Show(string text, bool isLong = false) =>
        PopupManager.Instance.OpenToast(text, isLong ? LongSeconds : ShortSeconds);
}
