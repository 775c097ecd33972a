using System.Runtime.InteropServices;
using System.Text;
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>
/// Collects typed characters for <see cref="InputSnapshot.TypedCharacters"/>. An input method keeps the letters of a
/// word until it's complete. X11 still reports their keys to the window, including the Backspace and Enter that are
/// meant for the input method. This class ignores those.
/// </summary>
internal sealed unsafe partial class TypedTextBuffer
{
    private const uint CharacterMessage = 0x102, DefaultInputMethod = 0x10;

    /// <summary>
    /// Whether the system has an input method. Without one, only accents are composed: if a letter can't take the
    /// accent, neither of them is written.
    /// </summary>
    private static readonly bool HasInputMethod = Environment.GetEnvironmentVariable("XMODIFIERS") is { Length: > 0 };

    private readonly List<char> _typed = [];

    /// <summary>
    /// Characters that haven't been read yet. They are copied as soon as they arrive, because an input method delivers
    /// a whole sentence at once, and the library keeps only the first 16 characters.
    /// </summary>
    private readonly Queue<int> _queuedCharacters = new();

    /// <summary>Number of letters in the word that is being composed.</summary>
    private int _composedLetterCount;

    /// <summary>Whether the input method receives the keys of the window, which is the default for a new window.</summary>
    private bool _isInputMethodEnabled = true;

    private static bool CanCompose => OperatingSystem.IsLinux() && World.Input.IsTyping
        && !Raylib.IsKeyDown(KeyboardKey.LeftControl) && !Raylib.IsKeyDown(KeyboardKey.RightControl) && !Raylib.IsKeyDown(KeyboardKey.LeftAlt);

    /// <summary>Must be called when the window has opened.</summary>
    public void Begin() => WindowMessages.Subscribe(CharacterMessage, _ =>
    {
        while (Raylib.GetCharPressed() is > 0 and var letter) _queuedCharacters.Enqueue(letter);
    });

    /// <summary>
    /// Handles a key and its character together, to keep their order: an input method that builds an accented letter
    /// from several keys sends a Backspace and the new letter at the same time.
    /// </summary>
    public void HandleKey(KeyboardKey pressed)
    {
        if (pressed == KeyboardKey.Backspace) AddEditingKey('\b');
        else if (pressed is KeyboardKey.Enter or KeyboardKey.KpEnter) AddEditingKey('\r');
        else if (pressed < KeyboardKey.Escape && !ReadCharacter() && pressed > KeyboardKey.Space && CanCompose)
            _composedLetterCount = HasInputMethod ? _composedLetterCount + 1 : 1 - _composedLetterCount;
    }

    /// <summary>Handles characters that arrived without a key.</summary>
    public void HandleRemaining()
    {
        while (ReadCharacter()) { }
        if (!World.Input.IsTyping) _composedLetterCount = 0;
        if (OperatingSystem.IsWindows()) EnableInputMethod(World.Pointers.Focus.Control is InputField { IsTyping: true });
    }

    public void Read(List<char> characters)
    {
        characters.AddRange(_typed);
        _typed.Clear();
    }

    /// <summary>
    /// Enables the input method only while the player types. On Windows, the window doesn't receive the keys that an
    /// input method handles, so that the player couldn't control the hero in a fight.
    /// </summary>
    private void EnableInputMethod(bool isEnabled)
    {
        if (isEnabled == _isInputMethodEnabled) return;
        _isInputMethodEnabled = isEnabled;
        _ = SetInputMethod((nint)Raylib.GetWindowHandle(), 0, isEnabled ? DefaultInputMethod : 0);
    }

    /// <summary>Adds a Backspace or Enter, unless it's meant for the word that is being composed.</summary>
    private void AddEditingKey(char character)
    {
        if (_composedLetterCount == 0) _typed.Add(character);
        else _composedLetterCount = character == '\b' ? _composedLetterCount - 1 : 0;
    }

    /// <summary>Reads the next character. Returns false if there is none left.</summary>
    private bool ReadCharacter()
    {
        if (!_queuedCharacters.TryDequeue(out var typed)) typed = Raylib.GetCharPressed();
        if (typed <= 0) return false;
        _composedLetterCount = 0;
        Span<char> letter = stackalloc char[2];
        if (Rune.TryCreate(typed, out var rune)) _typed.AddRange(letter[..rune.EncodeToUtf16(letter)]);
        return true;
    }

    [LibraryImport("imm32.dll", EntryPoint = "ImmAssociateContextEx")]
    private static partial int SetInputMethod(nint window, nint method, uint flags);
}
