namespace Vantrel.Game;

/// <summary>A club's name with its crest. Pressing it leads to the club.</summary>
public sealed class ClubLink : Touchable
{
    readonly ClubCrest crest;
    readonly Label name;

    public ClubLink(int teamId = 0, string name = "", string logo = "", float size = 44)
    {
        (crest, this.name) = (new("", size), new("", size > 60 ? Letter.Heading : Letter.Name));
        Add(new Row { Gap = Space.Small, Children = [crest, this.name] });
        Show(teamId, name, logo);
    }

    public void Show(int teamId, string name, string logo)
    {
        (crest.Source, Name, this.name.Text) = (logo, name, name);
        Pressed = () => this.Go(new ToTeam(teamId));
    }
}
