using System.Net;
using System.Security.Cryptography;
using Microsoft.IdentityModel.JsonWebTokens;
using Microsoft.IdentityModel.Protocols;
using Microsoft.IdentityModel.Protocols.OpenIdConnect;
using Microsoft.IdentityModel.Protocols.OpenIdConnect.Configuration;
using Microsoft.IdentityModel.Tokens;

namespace Vantrel.Server;

/// <summary>
/// Finds out who has signed in on another network. A token is only believed if the network has signed it, for whoever runs this server and
/// for this very server: with any other, somebody who runs a server or a program could open the clubs of all who use it.
/// </summary>
sealed class NetworkTokens(World world)
{
    const int LongestToken = 10_000, LongestAnswer = 1 << 20;

    static readonly TimeSpan patience = TimeSpan.FromSeconds(10);

    /// <summary>Asks other networks, and waits for no long answers.</summary>
    public static readonly HttpClient Web = new() { Timeout = patience, MaxResponseContentBufferSize = LongestAnswer };

    static readonly JsonWebTokenHandler reader = new() { MaximumTokenSizeInBytes = LongestToken };

    readonly Dictionary<string, TokenValidationParameters> rules = world.Options.Networks.ToDictionary(network => network.Name, RulesOf);

    /// <summary>Games name it when they sign somebody in; empty while only this machine reaches the server.</summary>
    readonly string ownMark = IPAddress.IsLoopback(world.Options.Address) ? ""
        : ServerCertificate.Of(world.Options.Folder).GetCertHashString(HashAlgorithmName.SHA256).ToLowerInvariant();

    static TokenValidationParameters RulesOf(SocialNetwork network) => new()
    {
        ConfigurationManager = new ConfigurationManager<OpenIdConnectConfiguration>(
            network.Address + "/.well-known/openid-configuration", new OpenIdConnectConfigurationRetriever(),
            new HttpDocumentRetriever(Web) { RequireHttps = !new Uri(network.Address).IsLoopback }, new OpenIdConnectConfigurationValidator()),
        ValidAudience = network.ClientId,
    };

    /// <summary>The number or name by which the network knows him. It may have to be asked for its keys.</summary>
    /// <exception cref="Refusal">The token proves nothing, or nobody can say whether it does.</exception>
    public async Task<string> OwnerOf(string token, string network)
    {
        if (!rules.TryGetValue(network, out var rule)) throw new Refusal($"Nobody can log in with {network} here.");
        var read = await Read(token, rule);
        if (read is { IsValid: true, SecurityToken: JsonWebToken { Subject: { Length: > 0 } owner } valid }
            && (ownMark == "" || valid.TryGetPayloadValue(JwtRegisteredClaimNames.Nonce, out string? mark) && mark == ownMark)) return owner;
        if (read.Exception != null) world.Options.Log($"{network}: {read.Exception.Message}");
        throw new Refusal($"{network} can't confirm who you are. Please try again!");
    }

    /// <summary>While the network says nothing, those who wait for its keys would be told so one after the other.</summary>
    static async Task<TokenValidationResult> Read(string token, TokenValidationParameters rule)
    {
        try
        {
            return await reader.ValidateTokenAsync(token, rule).WaitAsync(patience);
        }
        catch (TimeoutException fault)
        {
            return new() { Exception = fault };
        }
    }
}

sealed partial class World
{
    public NetworkTokens NetworkTokens => field ??= Part<NetworkTokens>();
}
