// SPDX-License-Identifier: MIT
// Never deployed: a node runs this code in the place of the wallet, in a call that keeps no effects.
// After a change, run backend/wallet/chains/compile.mjs.
pragma solidity ^0.8.28;

contract Rehearsal {
    address constant PERMIT2 = 0x000000000022D473030F116dDEE9F6B43aC78BA3;
    /// Tokens that earn interest may leave one unit over.
    uint256 constant ROUNDING = 1;

    struct Call { address to; uint256 value; bytes data; }

    /// Makes the calls as the wallet would, and returns its balances before and after them. The zero address stands for
    /// the chain's own coin.
    function run(Call[] calldata calls, address[] calldata tokens) external returns (uint256[] memory, uint256[] memory) {
        require(msg.sender == tx.origin, "not for contracts");
        uint256[] memory before = balances(tokens);
        for (uint256 i; i < calls.length; i++) {
            (bool done, bytes memory answer) = calls[i].to.call{value: calls[i].value}(calls[i].data);
            if (!done) assembly { revert(add(answer, 32), mload(answer)) }
        }
        return (before, balances(tokens));
    }

    /// Leaves a spender the given amount of what is sold, at most, and nothing of the other tokens. What it was allowed
    /// earlier, it could take for good, and give back only here.
    function limitAllowances(address[] calldata tokens, address spender, address sold, uint256 amount) external {
        require(msg.sender == address(this), "not for others");
        for (uint256 i; i < tokens.length; i++) limit(tokens[i], spender, tokens[i] == sold ? amount : 0);
    }

    /// Of which tokens a spender could take more than that, by the token's allowance and by one within Permit2. A token
    /// that doesn't let the wallet end an allowance has none.
    function findExcesses(address[] calldata tokens, address spender, address sold, uint256 amount) external returns (bool[] memory allowed, bool[] memory permitted) {
        require(msg.sender == tx.origin, "not for contracts");
        uint256[] memory held = balances(tokens);
        (allowed, permitted) = (new bool[](tokens.length), new bool[](tokens.length));
        for (uint256 i; i < tokens.length; i++) {
            uint256 most = tokens[i] == sold ? amount : 0;
            permitted[i] = held[i] > ROUNDING && permittedTo(spender, tokens[i]) > ROUNDING;
            if (held[i] <= most + ROUNDING || allowanceOf(tokens[i], spender) <= most + ROUNDING) continue;
            limit(tokens[i], spender, most);
            allowed[i] = allowanceOf(tokens[i], spender) <= most;
        }
    }

    function limit(address token, address spender, uint256 most) private {
        if (allowanceOf(token, spender) <= most) return;
        // Some tokens change an allowance only from or to nothing.
        approve(token, spender, 0);
        if (most > 0) approve(token, spender, most);
    }

    function allowanceOf(address token, address spender) private view returns (uint256) {
        return read(token, abi.encodeWithSignature("allowance(address,address)", this, spender));
    }

    function permittedTo(address spender, address token) private view returns (uint256) {
        (bool done, bytes memory answer) = PERMIT2.staticcall(abi.encodeWithSignature("allowance(address,address,address)", this, token, spender));
        if (!done || answer.length < 64) return 0;
        (uint256 amount, uint256 end) = abi.decode(answer, (uint256, uint256));
        return end < block.timestamp ? 0 : amount;
    }

    function approve(address token, address spender, uint256 amount) private returns (bool done) {
        (done,) = token.call{gas: 200000}(abi.encodeWithSignature("approve(address,uint256)", spender, amount));
    }

    function balances(address[] calldata tokens) private view returns (uint256[] memory found) {
        found = new uint256[](tokens.length);
        for (uint256 i; i < tokens.length; i++)
            found[i] = tokens[i] == address(0)
                ? address(this).balance
                : read(tokens[i], abi.encodeWithSignature("balanceOf(address)", this));
    }

    /// A broken token counts as none, and can't use up the gas of the others.
    function read(address token, bytes memory question) private view returns (uint256) {
        (bool done, bytes memory answer) = token.staticcall{gas: 200000}(question);
        return done && answer.length >= 32 ? abi.decode(answer, (uint256)) : 0;
    }

    receive() external payable {}

    /// Accepts tokens, and vouches for any permit: each of these questions is answered with its own selector.
    fallback(bytes calldata) external payable returns (bytes memory) {
        bool isSignature = msg.sig == 0x1626ba7e;
        return abi.encode(isSignature && msg.sender != PERMIT2 ? bytes4(0) : msg.sig);
    }
}
