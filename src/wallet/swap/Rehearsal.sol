// SPDX-License-Identifier: MIT
// Never deployed: a node runs this code in the place of the wallet, in a call that keeps no effects.
// After a change, run backend/wallet/chains/compile.mjs.
pragma solidity ^0.8.28;

contract Rehearsal {
    struct Call { address to; uint256 value; bytes data; }

    /// Makes the calls as the wallet would, and returns its balances before and after them. The zero address stands for
    /// the chain's own coin.
    function run(Call[] calldata calls, address[] calldata tokens) external returns (uint256[] memory, uint256[] memory) {
        uint256[] memory before = balances(tokens);
        for (uint256 i; i < calls.length; i++) {
            (bool done, bytes memory answer) = calls[i].to.call{value: calls[i].value}(calls[i].data);
            if (!done) assembly { revert(add(answer, 32), mload(answer)) }
        }
        return (before, balances(tokens));
    }

    /// A broken token counts as none, and can't use up the gas of the others.
    function balances(address[] calldata tokens) private view returns (uint256[] memory found) {
        found = new uint256[](tokens.length);
        for (uint256 i; i < tokens.length; i++) {
            if (tokens[i] == address(0)) { found[i] = address(this).balance; continue; }
            (bool done, bytes memory answer) = tokens[i].staticcall{gas: 200000}(abi.encodeWithSignature("balanceOf(address)", this));
            if (done && answer.length >= 32) found[i] = abi.decode(answer, (uint256));
        }
    }

    receive() external payable {}

    /// Accepts tokens, and vouches for any signature: each of these questions is answered with its own selector.
    fallback(bytes calldata) external payable returns (bytes memory) { return abi.encode(msg.sig); }
}
