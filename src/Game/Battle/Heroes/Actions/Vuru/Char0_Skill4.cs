namespace Eightfold;

/// <summary>Vuru's ultimate: all grows dark, and then there is only his blade.</summary>
public sealed class Char0_Skill4 : SkillStrikes
{
    private const float Nearer = 1.12f;
    private const float Zooming = 0.35f;

    private CameraRig? _rig;

    /// <summary>What the camera followed before.</summary>
    private Transform? _followed;

    protected override void Play()
    {
        HoldCamera();
        base.Play();
    }

    protected override void FinishSkill()
    {
        ReleaseCamera();
        base.FinishSkill();
    }

    protected override void OnTeardown()
    {
        ReleaseCamera();
        base.OnTeardown();
    }

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        base.HandleEventPlayer(entry, name);
        if (entry == Entry && name == "impact_normal") ShowEffect("effectgfx/VuruUltimateStartFx");
    }

    /// <summary>Only that of the player who has it looks at him.</summary>
    private void HoldCamera()
    {
        if (Player.IsHeroAI || World.Painter.MainCamera.OrNull() is not { } camera || camera.Object.Get<CameraRig>() is not { } rig) return;
        (_rig, _followed, rig.Target) = (rig, rig.Target, Player.LinksHelperPlayer.CameraFollow);
        rig.ZoomTo(Nearer, Zooming);
    }

    private void ReleaseCamera()
    {
        if (_rig.OrNull() is not { } rig) return;
        _rig = null;
        // Somebody else may have taken it meanwhile.
        if (rig.Target == Player.LinksHelperPlayer.CameraFollow) rig.Target = _followed;
        rig.ZoomTo(1, Zooming);
    }
}
