namespace Vantrel.Game;

/// <summary>What fills the screen at a time: the pages or a match.</summary>
public sealed partial class GameManager
{
    public void loadMatchScene(Bundle bundle) => loadContentPanel("MatchScene", bundle);
}
