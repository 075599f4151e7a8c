namespace Vantrel.Game;

/// <summary>The form with which every manager begins.</summary>
public sealed class CreateClubScreen : KeyScreen
{
    protected override Node Build()
    {
        var form = new SignupView();
        (form.UserName.Text, form.UserName.Valid) = ("Niamh Brennan", true);
        (form.TeamName.Text, form.TeamName.Valid) = (Sample.Hawks.Name, true);
        (form.SelectCountry.Value, form.SelectCountry.Flag, form.SelectState.Value) = ("Ireland", "Ireland", "Donegal");
        (form.Preview.TeamName, form.Preview.Home) = (Sample.Hawks.Name, "Donegal, Ireland");
        form.Jerseys.Choose(4);
        (form.Preview.Logo, form.Preview.Jersey) = (form.Logos.Chosen, form.Jerseys.Chosen);

        form.TeamName.Changed = name => form.Preview.TeamName = name;
        form.Logos.Changed += number => form.Preview.Logo = number;
        form.Jerseys.Changed += number => form.Preview.Jersey = number;
        form.Bar.BackButton.Pressed = () => Back();
        form.NextButton.Pressed = () => Open("dashboard");
        return form;
    }
}
