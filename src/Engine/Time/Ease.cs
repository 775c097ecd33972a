/*
 * Selects the curve that Easing.Apply uses; Linear returns the time unchanged.
 */
namespace Eightfold.Engine;

/// <summary>Easing of a tween.</summary>
public enum Ease : byte
{
    Linear,
    InSine, OutSine, InOutSine,
    InCubic, OutCubic, InOutCubic,
    InCircular, OutCircular, InOutCircular,
    InBack, OutBack, InOutBack,
}
