namespace Eightfold.Engine;

/// <summary>How a tween gathers and loses speed.</summary>
public enum Ease : byte
{
    Linear,
    InSine, OutSine, InOutSine,
    InCubic, OutCubic, InOutCubic,
    InCircular, OutCircular, InOutCircular,
    InBack, OutBack, InOutBack,
}
