namespace Vantrel.Core;

/// <summary>Answer to a manager who signs in.</summary>
public sealed class LoginResponseData : _ResponseDataModel
{
    public string auth_token = "";
    public int user_id;
    public string username = "";
    public int team_id;
    public string team_name = "";
    public bool new_account_created;
    public string step_title = "";
    public int tutorial_step_action_id;
}

/// <summary>Answer to a new manager whose club the server has taken in.</summary>
public sealed class CompleteTutorialResponse : _ResponseDataModel
{
    public int assigned_league_id = -1;
    public bool guest_login_denied;
    public string auth_token = "";
}
