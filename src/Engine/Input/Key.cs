namespace Eightfold.Engine;

/// <summary>Everything that can be pressed: keys of the keyboard by their position, mouse buttons and the gamepad.</summary>
public enum Key : byte
{
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    D0, D1, D2, D3, D4, D5, D6, D7, D8, D9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Space, Enter, Escape, Tab, Backspace, Delete, Insert, Home, End, PageUp, PageDown,
    Left, Right, Up, Down,
    Shift, Control, Alt,
    Minus, Equal, Comma, Period, Slash, Semicolon, Apostrophe, LeftBracket, RightBracket, Backslash, Grave,

    /// <summary>Without presses that the user interface has handled.</summary>
    MouseLeft,
    MouseRight,
    MouseMiddle,

    /// <summary>Rear and front side button of the mouse, under the thumb.</summary>
    MouseBack, MouseForward,

    /// <summary>Lower, right, left and upper one of the four face buttons.</summary>
    PadSouth, PadEast, PadWest, PadNorth,
    PadLeft, PadRight, PadUp, PadDown,
    PadLeftShoulder, PadRightShoulder, PadLeftTrigger, PadRightTrigger,
    PadStart, PadSelect,

    /// <summary>The stick itself, pressed down.</summary>
    PadLeftStick, PadRightStick,

    /// <summary>The left stick, pushed at least half way.</summary>
    StickLeft, StickRight, StickUp, StickDown,
}
