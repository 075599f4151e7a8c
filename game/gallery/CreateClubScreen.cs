/*
 * Runs the form for a new club on fixed names and regions instead of a server. Build fills in a
 * first choice, copies it to the preview and then attaches the handlers that keep the preview in
 * step with the fields. Countries and regions are picked through Ask, crests and jerseys also
 * through ShowAll, both of which open a popup above the page. Next leads to the dashboard.
 */
namespace Vantrel.Game;

/// <summary>The form with which every manager begins, without a server behind it.</summary>
public sealed class CreateClubScreen : KeyScreen
{
    static readonly string[] ideas = ["Harbour Hawks", "Kilbride Comets", "Salt Lane Seamers", "Northgate Owls", "Mill Street Tigers"];
    static readonly Dictionary<string, string[]> regions = new()
    {
        ["Bangladesh"] = ["Dhaka", "Khulna", "Sylhet", "Rajshahi"],
        ["Ireland"] = ["Donegal", "Cork", "Galway", "Wexford"],
        ["New Zealand"] = ["Otago", "Waikato", "Canterbury", "Taranaki"],
        ["South Africa"] = ["Gauteng", "Free State", "Limpopo"],
        ["Sri Lanka"] = ["Kandy", "Galle", "Jaffna"],
    };

    readonly SignupView form = new();
    int idea;

    protected override Node Build()
    {
        (form.UserName.Text, form.UserName.Valid) = ("Niamh Brennan", true);
        (form.TeamName.Text, form.TeamName.Valid) = (ideas[0], true);
        form.Preview.TeamName = ideas[0];
        ChooseCountry("Ireland");
        // The handlers for Changed are attached further down, so these first choices are copied to
        // the preview by hand.
        form.Logos.Choose(Crest.Count - 1);
        form.Jerseys.Choose(4);
        (form.Preview.Logo, form.Preview.Jersey) = (form.Logos.Chosen, form.Jerseys.Chosen);

        form.TeamName.Changed = name => form.Preview.TeamName = name;
        // The counter goes up before the remainder is taken, so the first press gives the second
        // name. After the fifth name, 5 % 5 = 0 starts again with the first.
        form.SuggestTeamName.Pressed = () => form.Preview.TeamName = form.TeamName.Text = ideas[++idea % ideas.Length];
        form.SelectCountry.Pressed = () => Ask("Country", [.. regions.Keys], form.SelectCountry.Value, ChooseCountry);
        // The regions are looked up on each press, so they belong to the country chosen at that
        // time.
        form.SelectState.Pressed = () => Ask("Region", regions[form.SelectCountry.Value], form.SelectState.Value, ChooseRegion);
        form.Logos.Changed += number => form.Preview.Logo = number;
        form.Jerseys.Changed += number => form.Preview.Jersey = number;
        form.AllLogos.Pressed = () => ShowAll("Crest", form.Logos, SignupView.DrawLogo);
        form.AllJerseys.Pressed = () => ShowAll("Jersey", form.Jerseys, SignupView.DrawJersey);
        form.MusicButton.Active = false;
        form.Bar.BackButton.Pressed = () => Back();
        form.NextButton.Pressed = () => Open("dashboard");
        return form;
    }

    /// <summary>
    /// The popup works with positions: the present value is turned into its index, and the index
    /// that comes back into the option's text.
    /// </summary>
    void Ask(string title, string[] options, string now, Action<string> choose) =>
        Screen!.Above.Add(new Choice(title, options, Array.IndexOf(options, now), number => choose(options[number])));

    void ShowAll(string title, Choices choices, Action<SKCanvas, int, SKRect> draw) =>
        Screen!.Above.Add(new SelectionPopup(title, choices.Count, choices.Chosen, draw, number => choices.Choose(number)));

    void ChooseCountry(string country)
    {
        form.SelectCountry.Value = form.SelectCountry.Flag = country;
        // A region of the former country wouldn't fit, so the first of the new one is taken.
        // ChooseRegion reads the country for the preview, which is why that is set first.
        ChooseRegion(regions[country][0]);
    }

    void ChooseRegion(string region)
    {
        form.SelectState.Value = region;
        form.Preview.Home = $"{region}, {form.SelectCountry.Value}";
    }
}
