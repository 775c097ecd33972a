namespace Eightfold;

/// <summary>A skill that is one strike, or several that flow on from each other.</summary>
public class SkillStrikes : BaseSkillActive
{
    private int _next;

    protected override void Play()
    {
        _next = 0;
        GoOn();
    }

    protected internal override void CompleteAnimationPlayer(TrackEntry entry)
    {
        if (entry == Entry) GoOn();
    }

    private void GoOn()
    {
        if (_next == Steps.Count) FinishSkill();
        else Begin(Steps[_next++]);
    }
}
