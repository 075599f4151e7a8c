namespace Vantrel.Game;

/// <summary>The intro of the sign-up form. It is over as soon as it opens.</summary>
[Template("SlotSignupPage")]
public sealed class SlotMachineController : BaseController<SlotMachineView>
{
    protected override void start()
    {
        view.Add(game.instantiate("SignupPage").Page);
        game.logEventOnServer("SKIPPED_SECOND_NEWSPAPER");
        game.logEventOnServer("SKIPPED_FIRST_NEWSPAPER");
    }
}

public sealed class SlotMachineView : View
{
    protected override Node Build() => new();
}
