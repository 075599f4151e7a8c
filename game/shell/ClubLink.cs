namespace Vantrel.Game;

/// <summary>A club's name and crest. Pressing it opens the club's page.</summary>
public sealed class ClubLink : PressableArea
{
    public ClubLink(int teamId, string name, string logo)
    {
        Name = name;
        Pressed = () => this.Go(new ToTeam(teamId));
        Add(new Row { Gap = Space.Small, Children = [new ClubCrest(logo, 44), new Label(name, TextStyles.Name)] });
    }
}
