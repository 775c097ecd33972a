namespace Eightfold;

/// <summary>Something that has to be waited for after each use.</summary>
public interface IHasCooldown
{
    /// <summary>Seconds from one use to the next.</summary>
    float TimeCoolDown { get; }

    /// <summary>0 when it can be used again.</summary>
    float CalculateRemainTimeCooldown();
}
