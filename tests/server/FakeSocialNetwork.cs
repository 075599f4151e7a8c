/*
 * Runs a small web server inside the test process that plays the OpenID Connect code flow with
 * PKCE, and serves friend lists and dialogs. The constructor maps all routes and starts the
 * server, so an instance is ready for requests once it exists. Authorize stores a sign-in under a
 * new code, and Exchange trades that code for an ID token and an access token, which the friend
 * routes then check. Tests steer the answers through settable properties such as Person, and read
 * what the browser did from PostedLinks and Invitations.
 */
using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Logging;
using Microsoft.IdentityModel.JsonWebTokens;
using Microsoft.IdentityModel.Tokens;
using Vantrel.Core;

namespace Vantrel.Server.Tests;

/// <summary>
/// A stand-in for a social network on the loopback address: it signs people in with OpenID Connect, and lists their
/// friends.
/// </summary>
public sealed class FakeSocialNetwork : IDisposable
{
    public const string ClientId = "vantrel";
    public const string ClientSecret = "known to all";

    readonly WebApplication web;
    /// <summary>
    /// Signs the ID tokens, while /keys publishes the public half under the same key ID. Each
    /// instance creates its own key, so a token from one instance doesn't verify against another.
    /// </summary>
    readonly RsaSecurityKey key = new(RSA.Create(2048)) { KeyId = "key" };
    /// <summary>
    /// Sign-ins that wait for their exchange, by code. The person is kept here, so changing Person
    /// between the two steps doesn't alter a sign-in that has begun.
    /// </summary>
    readonly Dictionary<string, (string Person, string Challenge, string Nonce, string WayBack)> codes = [];

    /// <summary>
    /// Port 0 lets the system pick a free port, so several instances can run at once.
    /// </summary>
    public FakeSocialNetwork(string address = "http://127.0.0.1:0")
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.UseUrls(address);
        web = builder.Build();
        MapSignIn();
        MapFriends();
        MapDialogs();
        // The port that was picked is known only after the start, so Address has to be read after
        // this. The handlers can be mapped earlier because they read Address at each request.
        web.StartAsync().GetAwaiter().GetResult();
        Address = web.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.First();
    }

    /// <summary>Maps the addresses of OpenID Connect.</summary>
    void MapSignIn()
    {
        web.MapGet("/.well-known/openid-configuration", () => Results.Json(
                new
                {
                    issuer = Address,
                    authorization_endpoint = Address + "/authorize",
                    token_endpoint = Address + "/token",
                    jwks_uri = Address + "/keys",
                    response_types_supported = new[] { "code" },
                    subject_types_supported = new[] { "pairwise" },
                    id_token_signing_alg_values_supported = new[] { "RS256" },
                }
            ));
        web.MapGet("/keys", () => Results.Json(new { keys = new[] { DescribePublicKey() } }));
        web.MapGet("/authorize", (HttpRequest request) => Authorize(request.Query));
        web.MapPost("/token", async (HttpRequest request) => Exchange(await request.ReadFormAsync()));
    }

    object DescribePublicKey()
    {
        // False leaves the private parameters out of the export.
        var publicKey = key.Rsa.ExportParameters(false);
        string n = Base64UrlEncoder.Encode(publicKey.Modulus);
        string e = Base64UrlEncoder.Encode(publicKey.Exponent);
        return new
        {
            kty = "RSA",
            use = "sig",
            kid = key.KeyId,
            n,
            e,
        };
    }

    /// <summary>Maps the lists of a person's friends, which need an access token.</summary>
    void MapFriends()
    {
        // Accepts only the token of the current Person, for example "Ann's key" for Ann. Once
        // Person changes, earlier tokens get status 400.
        web.MapGet("/me/invitable_friends", (string access_token) =>
            access_token != Person + "'s key"
                ? Results.StatusCode(400)
                : Results.Json(new { data = Friends.Select(friend => new { id = "id of " + friend, name = friend }) })
        );
        // The person is taken from the token itself: cutting the six characters of "'s key" from
        // "Ann's key" leaves "Ann".
        web.MapGet("/me", (string access_token) =>
            access_token.EndsWith("'s key")
                ? Results.Json(
                    new
                    {
                        id = access_token[..^6],
                        friends = new { data = FriendsWhoPlay.Select(friend => new { id = friend }) },
                    }
                )
                : Results.StatusCode(400)
        );
    }

    /// <summary>Maps the dialogs in which a person posts a link or invites friends.</summary>
    void MapDialogs()
    {
        // The result is appended with a question mark, so redirect_uri must not have a query of
        // its own.
        web.MapGet("/dialog/feed", (string link, string redirect_uri) =>
        {
            PostedLinks.Add(link);
            return Results.Redirect(redirect_uri + "?post_id=1");
        });
        web.MapGet("/dialog/apprequests", (HttpRequest request) => Invite(request.Query));
    }

    public string Address { get; }

    /// <summary>The person who signs in with the browser, or empty if they refuse to share their identity.</summary>
    public string Person { get; set; } = "Ann";

    /// <summary>
    /// Names of friends who can be invited. Their IDs are derived from these: "Bob" gets "id of
    /// Bob".
    /// </summary>
    public List<string> Friends { get; set; } = [];

    /// <summary>The network's IDs of friends who already play the game. Every person gets the same list.</summary>
    public List<string> FriendsWhoPlay { get; set; } = [];

    /// <summary>The links that were posted to the person's feed.</summary>
    public List<string> PostedLinks { get; } = [];

    /// <summary>The network's IDs of the invited friends, one array for each invitation request.</summary>
    public List<string[]> Invitations { get; } = [];

    /// <summary>How many invitation requests the simulated user sends. All later ones are cancelled.</summary>
    public int MaxInvitations { get; set; } = int.MaxValue;

    /// <summary>
    /// Only Google is given a client secret. Exchange accepts an empty one too, so the other
    /// networks can sign in without it.
    /// </summary>
    public SocialNetwork ToSocialNetwork(string name) =>
        new()
        {
            Name = name,
            Address = Address,
            ClientId = ClientId,
            ClientSecret = name == SocialNetwork.Google ? ClientSecret : "",
        };

    /// <summary>Returns a signed ID token for a person.</summary>
    public string CreateIdToken(string person, string client = ClientId, string nonce = "", int minutes = 5) =>
        new JsonWebTokenHandler().CreateToken(
            new SecurityTokenDescriptor
            {
                Issuer = Address,
                Audience = client,
                Claims = new Dictionary<string, object> { ["sub"] = person, ["nonce"] = nonce },
                NotBefore = DateTime.UtcNow.AddHours(-1),
                Expires = DateTime.UtcNow.AddMinutes(minutes),
                SigningCredentials = new(key, SecurityAlgorithms.RsaSha256),
            }
        );

    /// <summary>
    /// Answers at once with a redirect, as if the person had agreed or refused without seeing a
    /// page.
    /// </summary>
    IResult Authorize(IQueryCollection query)
    {
        string back = query["redirect_uri"]!;
        // Reading the query has decoded the state, so it must be escaped again to reach the client
        // unchanged.
        string state = Uri.EscapeDataString(query["state"]!);
        // Exchange can only check SHA-256 challenges, so other methods are refused here.
        if (query["client_id"] != ClientId || query["code_challenge_method"] != "S256")
            return Results.BadRequest();
        if (Person == "")
            return Results.Redirect($"{back}?error=access_denied&state={state}");
        string code = Guid.NewGuid().ToString("N");
        codes[code] = (Person, query["code_challenge"]!, query["nonce"].ToString(), back);
        return Results.Redirect($"{back}?code={code}&state={state}");
    }

    IResult Exchange(IFormCollection form)
    {
        // With S256, the challenge is the unpadded Base64Url form of the verifier's SHA-256 hash,
        // so hashing the verifier must reproduce what Authorize stored.
        string challenge = Base64UrlEncoder.Encode(
            SHA256.HashData(Encoding.ASCII.GetBytes(form["code_verifier"].ToString()))
        );
        // Remove comes first, so a code is spent even if a later check fails, and a second use
        // gets invalid_grant. A missing client_secret reads as an empty string and passes.
        if (
            !codes.Remove(form["code"].ToString(), out var kept)
            || kept.Challenge != challenge
            || kept.WayBack != form["redirect_uri"]
            || form["client_id"] != ClientId
            || form["client_secret"].ToString() is not ("" or ClientSecret)
        )
            return Results.Json(new { error = "invalid_grant" }, statusCode: 400);
        // The nonce from the authorization request returns in the ID token, so the client can tie
        // the token to its own request.
        return Results.Json(
            new
            {
                id_token = CreateIdToken(kept.Person, nonce: kept.Nonce),
                access_token = kept.Person + "'s key",
                token_type = "Bearer",
                expires_in = 3600,
            }
        );
    }

    IResult Invite(IQueryCollection query)
    {
        string back = query["redirect_uri"]!;
        // With MaxInvitations at 1, the first request is recorded, and the second returns an error
        // and leaves Invitations as it was.
        if (Invitations.Count >= MaxInvitations)
            return Results.Redirect(back + "?error_code=4201&error_message=User+canceled+the+Dialog+flow");
        // The IDs arrive separated by commas: "a,b" becomes an array of two.
        Invitations.Add(query["to"].ToString().Split(','));
        return Results.Redirect(back + "?request=1");
    }

    /// <summary>
    /// Dispose can't await, so it blocks until the server has stopped. The ValueTask is turned into
    /// a Task first, because blocking on an unfinished ValueTask isn't supported.
    /// </summary>
    public void Dispose() => web.DisposeAsync().AsTask().GetAwaiter().GetResult();
}
