namespace Eightfold;

/// <summary>Running.</summary>
public class BaseMove : BaseAction
{
    private float _speed;

    /// <param name="speed">−1 to 1; 0 stands still.</param>
    public void Execute(float speed)
    {
        _speed = speed;
        Execute();
    }

    public override bool Execute()
    {
        if (Player.IsStopMoveSkill || State.IsDashAttack) return false;
        Movement.MoveHorizontal(_speed);
        return true;
    }
}
