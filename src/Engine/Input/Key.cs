namespace Eightfold.Engine;

/// <summary>All keys and buttons: keyboard keys by their position, mouse buttons and the gamepad.</summary>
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

    /// <summary>Left mouse button. Presses that the UI has handled are excluded.</summary>
    MouseLeft,
    MouseRight,
    MouseMiddle,

    /// <summary>Rear and front side button of the mouse.</summary>
    MouseBack, MouseForward,

    /// <summary>Lower, right, left and upper face button.</summary>
    PadSouth, PadEast, PadWest, PadNorth,
    PadLeft, PadRight, PadUp, PadDown,
    PadLeftShoulder, PadRightShoulder, PadLeftTrigger, PadRightTrigger,
    PadStart, PadSelect,

    /// <summary>Left and right stick, pressed down like a button.</summary>
    PadLeftStick, PadRightStick,

    /// <summary>Left stick, pushed at least half way in a direction.</summary>
    StickLeft, StickRight, StickUp, StickDown,
}
