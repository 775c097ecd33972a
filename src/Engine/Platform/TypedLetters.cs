using System.Runtime.InteropServices;
using System.Text;
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>
/// What the player writes, letter by letter, as <see cref="InputSnapshot.Typed"/> has it. An input method keeps the letters of a word until
/// it is whole; X tells the window of their keys all the same, and of the Backspace and Enter that are meant for them.
/// </summary>
internal sealed unsafe partial class TypedLetters
{
    private const uint LetterMessage = 0x102, OwnMethod = 0x10;

    /// <summary>Without one, only accents are composed: a letter that can't have the one before it ends that, and neither is written.</summary>
    private static readonly bool HasMethod = Environment.GetEnvironmentVariable("XMODIFIERS") is { Length: > 0 };

    private readonly List<char> _typed = [];

    /// <summary>Taken as they came: an input method hands over a whole sentence at once, and the library keeps only the first 16 letters.</summary>
    private readonly Queue<int> _taken = new();

    /// <summary>How many letters the word has that is still composed.</summary>
    private int _composed;

    /// <summary>Input methods hear the keys, as in any new window.</summary>
    private bool _isWriting = true;

    private static bool MayCompose => OperatingSystem.IsLinux() && World.Input.IsTyping
        && !Raylib.IsKeyDown(KeyboardKey.LeftControl) && !Raylib.IsKeyDown(KeyboardKey.RightControl) && !Raylib.IsKeyDown(KeyboardKey.LeftAlt);

    /// <summary>To be called once the window is open.</summary>
    public void Begin() => WindowMessages.Listen(LetterMessage, _ =>
    {
        while (Raylib.GetCharPressed() is > 0 and var letter) _taken.Enqueue(letter);
    });

    /// <summary>
    /// Keys and letters in the order in which they came: whoever writes a letter with its accents by several keys has the first ones taken back
    /// in the same moment.
    /// </summary>
    public void Hear(KeyboardKey pressed)
    {
        if (pressed == KeyboardKey.Backspace) Edit('\b');
        else if (pressed is KeyboardKey.Enter or KeyboardKey.KpEnter) Edit('\r');
        else if (pressed < KeyboardKey.Escape && !HearLetter() && pressed > KeyboardKey.Space && MayCompose)
            _composed = HasMethod ? _composed + 1 : 1 - _composed;
    }

    /// <summary>Letters that came without a key.</summary>
    public void HearRest()
    {
        while (HearLetter()) { }
        if (!World.Input.IsTyping) _composed = 0;
        if (OperatingSystem.IsWindows()) LendKeys(World.Pointers.Focus.Control is InputField { IsTyping: true });
    }

    public void Read(List<char> into)
    {
        into.AddRange(_typed);
        _typed.Clear();
    }

    /// <summary>On Windows the window hears nothing of a key that an input method takes: whoever fights would stand still.</summary>
    private void LendKeys(bool isWriting)
    {
        if (isWriting == _isWriting) return;
        _isWriting = isWriting;
        _ = SetInputMethod((nint)Raylib.GetWindowHandle(), 0, isWriting ? OwnMethod : 0);
    }

    /// <summary>Unless the word that is composed is meant.</summary>
    private void Edit(char sign)
    {
        if (_composed == 0) _typed.Add(sign);
        else _composed = sign == '\b' ? _composed - 1 : 0;
    }

    /// <summary>False when none is left.</summary>
    private bool HearLetter()
    {
        if (!_taken.TryDequeue(out var typed)) typed = Raylib.GetCharPressed();
        if (typed <= 0) return false;
        _composed = 0;
        Span<char> letter = stackalloc char[2];
        if (Rune.TryCreate(typed, out var rune)) _typed.AddRange(letter[..rune.EncodeToUtf16(letter)]);
        return true;
    }

    [LibraryImport("imm32.dll", EntryPoint = "ImmAssociateContextEx")]
    private static partial int SetInputMethod(nint window, nint method, uint which);
}
